using Entities.Level;
using Entities.Level.Saving;
using Entities.Level.Statistics;
using Entities.Level.Towers.Definitions;
using Tesk.Core.Events;
using Tesk.Rewards;
using Tesk.Seasonality.Modules;

namespace Entities.Seasonality.ModuleBundles.Challenges.Events;

/// <summary>A run of a challenge has loaded, a new one or one that goes on.</summary>
public readonly record struct ChallengeRunStartedEvent(LevelInstance Run, List<ATowerDefinition> Loadout) : IEvent;

/// <summary>A run of a challenge has ended in whatever way, and its reward is the player's.</summary>
/// <inheritdoc cref="RunEndedEvent"/>
public readonly record struct ChallengeRunEndedEvent(
    LevelInstance Run,
    LevelAggregativeStats Stats,
    List<ATowerDefinition> Loadout,
    IRewardInstance Reward,
    string? LevelInstanceChosenSkillChoices,
    string? LockedTowersDuringGame,
    string? Revive) : IEvent;

/// <summary>A stage of a challenge was won for the first time.</summary>
/// <param name="MaxReachedStageIndex">How many have been won now.</param>
public readonly record struct MaxReachedChallengeStageUpdatedEvent(SeasonModuleID? SeasonModuleId, int MaxReachedStageIndex) : IEvent;
