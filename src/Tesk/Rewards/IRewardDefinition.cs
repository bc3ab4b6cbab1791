using System.Diagnostics.CodeAnalysis;

namespace Tesk.Rewards;

/// <summary>What may be granted, and by which chance.</summary>
public interface IRewardDefinition
{
    /// <summary>An empty reward when the chance fails.</summary>
    /// <param name="noConditionalCheck">Grants without asking the chance.</param>
    IRewardInstance CreateReward(bool noConditionalCheck = false);

    bool TryCreateReward([NotNullWhen(true)] out IRewardInstance? rewardInstance);
}

/// <summary>What may be granted, with a chance that views can show.</summary>
public interface IRandomRewardDefinition : IRewardDefinition
{
    RandomMode RandomMode { get; set; }

    float Probability { get; set; }
}

/// <summary>How a definition's probability is read.</summary>
public enum RandomMode
{
    WithoutRandom = 0,

    /// <summary>0 to 100.</summary>
    PercentChance = 1,
    ZeroToOneChance = 2,

    /// <summary>
    /// A weight against the other entries of a multi reward, of which one is drawn. Alone it never passes.
    /// </summary>
    WeightedChance = 3,
}

/// <summary>How an amount between two limits is drawn. The normal modes say how narrow the bell curve is.</summary>
public enum RandomAmountMode
{
    One = 0,
    Linear = 1,
    Normal_60 = 2,
    Normal_80 = 3,
    Normal_90 = 4,
    Normal_95 = 5,
    Normal_98 = 6,
    Normal_99 = 7,
    Normal_998 = 8,
    Normal_999 = 9,
}
