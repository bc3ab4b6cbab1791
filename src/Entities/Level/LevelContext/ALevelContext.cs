using System.Numerics;
using Engine.Drawing;
using Entities.Level.Difficulty;
using Entities.Level.Flow;
using Entities.Level.Mutators;
using Entities.Level.Saving;
using Entities.Level.Towers.Definitions;
using Entities.WorldProgress;
using Newtonsoft.Json;
using Tesk.Localization;
using Tesk.Rewards;
using Tesk.Utils.VisualPresets;
using Tesk.View.Screens;

namespace Entities.Level.LevelContext;

/// <summary>What a run is played for: a stage of the campaign, a challenge.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class ALevelContext
{
    [JsonProperty("currWaveIndex")]
    private int _currentWaveIndex;

    public int CurrentWaveIndex
    {
        get => _currentWaveIndex;
        set => _currentWaveIndex = value;
    }

    public abstract string GameModeID { get; }

    public abstract int StartingCoins { get; }

    public abstract bool CanBeResumed { get; }

    public abstract ALevelFlowDefinition? LevelFlowDefinition { get; }

    /// <summary>Of the campaign; null for a run outside of it.</summary>
    public virtual StageInstance? Stage => null;

    /// <summary>For <see cref="LevelSceneHandler._Visual"/>; null for the usual looks.</summary>
    public abstract VisualPresetBundle? GetVisualBundle();

    /// <summary>The planet over which it is fought.</summary>
    public virtual Planet? GetPlanet(Vector2 center, float radius, float brightness) => null;

    /// <summary>The rules of this run alone.</summary>
    public virtual IEnumerable<ALevelMutator> GetLevelMutators() => [];

    public virtual ALevelDifficultyScaling? GetDifficultyScaling() => null;

    /// <param name="result">Null while the run goes on.</param>
    /// <param name="waveCount">Of the whole run.</param>
    public virtual IRewardInstance GenerateReward(RunResultType? result, int waveCount) => new EmptyRewardInstance();

    /// <summary>What a victory means, in a sentence.</summary>
    public virtual LocalizedTextField VictoryText => LocalizedTextField.EMPTY;

    /// <summary>Where the player comes to after the run; null for the screen from which it was started.</summary>
    public virtual IScreenDefinition? MenuScreen => null;

    /// <summary>Tells the game that the run has loaded.</summary>
    public virtual void TellStart(LevelInstance run, List<ATowerDefinition> loadout)
    {
    }

    /// <summary>Tells the game that the run has ended, once.</summary>
    public virtual void TellEnd(RunEndedEvent end)
    {
    }

    /// <summary>Which kind of enemy comes for each name in the waves.</summary>
    public abstract IEnumerable<WorldUnitRecord> GetUnitPresets();
}
