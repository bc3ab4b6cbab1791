using Engine.Assets;
using Entities.Rewards.Chests;
using Tesk.Data;

namespace Entities.Seasonality.ModuleBundles.Challenges;

/// <summary>The settings of all challenges.</summary>
public sealed class ChallengesGlobalData : AGlobalDataObject<ChallengesGlobalData>
{
    /// <summary>The price of a run.</summary>
    [AtLeast(0)]
    public int _ChallengeEnergyCost = 3;

    /// <summary>The reward of each stage.</summary>
    public ChestDefinition? _ChallengeBetweenStageChestDefinition;

    public static int ChallengeEnergyCost => Instance._ChallengeEnergyCost;

    public static ChestDefinition? ChallengeBetweenStageChestDefinition => Instance._ChallengeBetweenStageChestDefinition;
}
