using Entities.Leaderboards;
using Entities.Level;
using Entities.Level.Difficulty;
using Entities.Level.Flow;
using Entities.Level.LevelContext;
using Entities.Level.Mutators;
using Entities.Loadout;
using Entities.Rewards.Chests;
using Entities.Seasonality.ModuleBundles.Challenges.Data;
using Entities.Seasonality.ModuleBundles.Challenges.Events;
using Entities.View;
using Entities.WorldProgress;
using Newtonsoft.Json;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.Seasonality.ModuleBundles.VisualPreset;
using Tesk.Seasonality.Modules;
using Tesk.Serialization;
using Tesk.Utils.VisualPresets;

namespace Entities.Seasonality.ModuleBundles.Challenges;

/// <summary>A season as a challenge: a ladder of stages, climbed one victory at a time, with a chest after each.</summary>
[JsonTypeName("ChallengeLevelModule")]
public sealed class ChallengeLevelModule : UniqueSeasonModule, IChallengeLevel
{
    [JsonProperty("levelDef")]
    public ChallengeLevelDefinition _ChallengeLevelDefinition = null!;

    public ChallengeModuleSaveData SaveData { get; private set; } = null!;

    public ChallengeLevelDefinition Definition => _ChallengeLevelDefinition;

    public string ChallengeLevelDefID => _ChallengeLevelDefinition.UniqueID;

    public LeaderboardDefinition LeaderboardDefinition => _ChallengeLevelDefinition._LeaderboardDefinition;

    public int StartingCoins => _ChallengeLevelDefinition._StartingCoins;

    public ALevelFlowDefinition LevelFlowDefinition => _ChallengeLevelDefinition._LevelFlowDefinition;

    public IEnumerable<ALevelMutator> LevelMutators => _ChallengeLevelDefinition._LevelMutators;

    public IEnumerable<WorldUnitRecord> UnitPresets => _ChallengeLevelDefinition._UnitPresets;

    public PlanetLook Planet => _ChallengeLevelDefinition._Planet;

    public VisualPresetBundle? Visual => TryGetModule<VisualPresetSeasonModule>(out var look) ? look.Presets : null;

    public int MaxReachedStageIndex => SaveData.MaxReachedStageIndex;

    public override void Initialize()
    {
        base.Initialize();
        SaveData = GetOrCreateSaveData<ChallengeModuleSaveData>()!;
        if (SaveData.CalculatedItemPower == 0)
            AGame.AddOnServiceCallback<LoadoutManager>(MeasureTowers);
    }

    public override void Terminate()
    {
        AGame.RemoveOnServiceCallback<LoadoutManager>(MeasureTowers);
        base.Terminate();
    }

    /// <param name="stageIndexOverride">An earlier stage; without one, the next that has not been won.</param>
    public ChallengeLevelContext GenerateLevelContext(int? stageIndexOverride = null) => new(ParentSeason!.ID!, stageIndexOverride);

    public ALevelDifficultyScaling GetDifficultyScaling(int stageIndex) => new CompoundLevelDifficultyScaling(
        _ChallengeLevelDefinition._PerLevelDifficultyScaling.GetModifiersForLevelIndex(stageIndex),
        _ChallengeLevelDefinition._PerWaveDifficultyScaling,
        _ChallengeLevelDefinition._ItemPowerBasedDifficulty.GetModifiersForItemPower(SaveData.CalculatedItemPower));

    public IRewardInstance GenerateRewardForReachedWave(int waveIndex)
    {
        if (_ChallengeLevelDefinition._ChallengeReward is { } reward)
            return reward.GenerateRewardForWave(waveIndex);

        Debug.LogError("Challenge reward is not set!");
        return new EmptyRewardInstance();
    }

    public void IncrementMaxReachedLevel()
    {
        SaveData.MaxReachedStageIndex++;
        AGame.GlobalEventAggregator?.Trigger(new MaxReachedChallengeStageUpdatedEvent(SeasonModuleID, MaxReachedStageIndex));
    }

    public bool IsStarRewardUnlocked(int stageIndex) => stageIndex < MaxReachedStageIndex;

    /// <summary>Opens the chest of a stage that was won, once.</summary>
    public bool TryClaimStarReward(int stageIndex)
    {
        if (SaveData.IsStarRewardClaimed(stageIndex) || !IsStarRewardUnlocked(stageIndex) || GameplayGlobalData.ChallengeBetweenStageChestDefinition is not { } chest)
            return false;

        // A handler of the claim that asks again must find the chest taken.
        SaveData.SetStarRewardClaimed(stageIndex, true);
        var reward = new ChestRewardInstance(chest) { Origin = new(Kit.Phrase("Home/Stage", ("number", stageIndex + 1))) };
        if (AGame.Service<IGlobalRewardClaimer>()?.TryClaim(reward, requireClaimAll: true) == true)
            return true;

        SaveData.SetStarRewardClaimed(stageIndex, false);
        return false;
    }

    /// <summary>Towers that are upgraded later in the challenge make it no harder.</summary>
    private void MeasureTowers(LoadoutManager loadout)
    {
        int[] powers = [.. loadout.AllTowers.Where(static tower => tower.IsUnlocked).Select(static tower => tower.GetItemPower(tier: 1))];
        if (powers.Length > 0)
            SaveData.CalculatedItemPower = MathF.Round((float)powers.Average(), MidpointRounding.ToEven);
    }
}
