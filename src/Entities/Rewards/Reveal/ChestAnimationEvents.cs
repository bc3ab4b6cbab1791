using Engine.Signals;

namespace Entities.Rewards.Reveal;

/// <summary>What the chest's animation tells while it shows a reward.</summary>
public sealed class ChestAnimationEvents
{
    /// <summary>The reward can be seen; it still moves.</summary>
    public Signal RewardVisibleSignal { get; } = new();

    /// <summary>The reward stands where it can be read.</summary>
    public Signal RewardOpenedSignal { get; } = new();

    public void RewardVisible() => RewardVisibleSignal.Dispatch();

    public void RewardOpened() => RewardOpenedSignal.Dispatch();
}
