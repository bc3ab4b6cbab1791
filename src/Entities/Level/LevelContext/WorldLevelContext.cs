using Entities.Level.Flow;
using Entities.WorldProgress;
using Newtonsoft.Json;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.LevelContext;

/// <summary>A run through a stage of the campaign.</summary>
public sealed class WorldLevelContext : ALevelContext
{
    [JsonProperty("world")]
    private StageDefinition _StageDefinition = null!;

    [JsonProperty("worldIndex")]
    private int _StageIndex;

    public WorldLevelContext()
    {
    }

    public WorldLevelContext(StageInstance stage) : this(stage.Definition, stage.StageIndex)
    {
    }

    public WorldLevelContext(StageDefinition definition, int stageIndex) => (_StageDefinition, _StageIndex) = (definition, stageIndex);

    public StageDefinition StageDefinition => _StageDefinition;

    public int StageIndex => _StageIndex;

    public int WorldNumber => _StageIndex + 1;

    public override string GameModeID => "campaign";

    public override int StartingCoins => 0;

    /// <summary>A new version of the game may have taken the wave away.</summary>
    public override bool CanBeResumed => LevelFlowDefinition?.HasWave(CurrentWaveIndex) == true;

    public override ALevelFlowDefinition? LevelFlowDefinition => _StageDefinition.MissionDefinition?.Flow;

    public override VisualPresetBundle? GetVisualBundle() => _StageDefinition.Visual;

    public override IEnumerable<WorldUnitRecord> GetUnitPresets() => _StageDefinition.UnitPresets;
}
