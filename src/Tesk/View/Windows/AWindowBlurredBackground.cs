using Engine.Objects;

namespace Tesk.View.Windows;

/// <summary>A soft picture of the game behind a window.</summary>
public abstract class AWindowBlurredBackground : Component
{
    /// <summary>Just before the window appears.</summary>
    public abstract void CreateBackground();

    public abstract void ReleaseBackground();
}
