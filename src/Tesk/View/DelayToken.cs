using Engine.Frames;

namespace Tesk.View;

/// <summary>The share of a frame in which a tree of views may be shown or hidden; one for the whole tree.</summary>
public sealed class DelayToken(int forcedExecutions, float maxFrameTime)
{
    /// <summary>Never stops.</summary>
    public DelayToken() : this(int.MaxValue, float.MaxValue)
    {
    }

    /// <summary>Steps that run however long the frame takes already.</summary>
    public int RemainingForcedExecutions { get; set; } = forcedExecutions;

    /// <summary>Seconds of the frame after which only forced steps run.</summary>
    public float MaxFrameTime { get; set; } = maxFrameTime;

    public bool ShouldExecute => RemainingForcedExecutions > 0 || Time.SpentInFrame < MaxFrameTime;

    public int DecrementForcedExecutions() => --RemainingForcedExecutions;
}
