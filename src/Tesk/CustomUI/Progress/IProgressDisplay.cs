using Tesk.View;

namespace Tesk.CustomUI.Progress;

/// <summary>Shows how far something has come.</summary>
public interface IProgressDisplay
{
    void SetProgress(float progress);
}

/// <summary>A view that shows one progress value in its own way.</summary>
public abstract class AProgressDisplay : AViewBehaviour, IProgressDisplay
{
    public abstract void SetProgress(float progress);
}
