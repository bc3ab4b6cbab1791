using Engine.Objects;

namespace Tesk.View.Windows.Animation;

/// <summary>How far a window, or a part of it, is on its way in or out.</summary>
public enum WindowAnimationState
{
    Closed = 0,
    Opening = 1,
    Opened = 2,
    Closing = 3,
}

/// <summary>
/// Moves a window in and out. The closed look must stand before <see cref="AnimateOpen"/> first waits.
/// </summary>
public abstract class AWindowAnimationController : Component
{
    public abstract bool IsAnimating { get; }

    public abstract void SetToOpenedState();

    public abstract void SetToClosedState();

    public abstract Task<bool> AnimateOpen();

    public abstract Task<bool> AnimateClose();

    /// <summary>Has a running animation jump to its end.</summary>
    public abstract void FinishAnimation();
}
