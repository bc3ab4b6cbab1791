using Entities.Level.Difficulty;
using Entities.Level.Flow;
using Entities.Level.Mutators;
using Entities.WorldProgress;
using Tesk.Rewards;
using Tesk.Seasonality;
using Tesk.Utils.VisualPresets;
using Tesk.View.Screens;

namespace Entities.Level.LevelContext;

/// <summary>What the challenge of a season gives its runs.</summary>
public interface IChallengeLevel
{
    /// <summary>How many stages have been won, which is the index of the next one.</summary>
    int MaxReachedStageIndex { get; }

    int StartingCoins { get; }

    ALevelFlowDefinition LevelFlowDefinition { get; }

    VisualPresetBundle? Visual { get; }

    PlanetLook Planet { get; }

    IEnumerable<ALevelMutator> LevelMutators { get; }

    IEnumerable<WorldUnitRecord> UnitPresets { get; }

    ALevelDifficultyScaling GetDifficultyScaling(int stageIndex);

    IRewardInstance GenerateRewardForReachedWave(int waveIndex);

    /// <summary>The next stage has been won.</summary>
    void IncrementMaxReachedLevel();
}

/// <summary>Knows the challenges that can be played now.</summary>
public interface IChallengeLevels
{
    /// <summary>From which their runs are started.</summary>
    IScreenDefinition? Screen { get; }

    /// <returns>Null when that season is not on.</returns>
    IChallengeLevel? Find(SeasonIdentifier season);

    /// <summary>A run may outlast its challenge, and what it has earned is paid all the same.</summary>
    /// <returns>Null when nobody knows that season any more.</returns>
    IChallengeLevel? FindToPay(SeasonIdentifier season);
}
