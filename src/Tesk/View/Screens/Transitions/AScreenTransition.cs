using Engine.Assets;
using Engine.Tweening;

namespace Tesk.View.Screens.Transitions;

/// <summary>Leads the eye from one screen to the next.</summary>
public interface IScreenTransition : IScreenChangeControllerProvider
{
    /// <summary>Before anything is unloaded or loaded.</summary>
    Task OnOldScreenClosing(IScreenDetail? oldScreen);

    /// <summary>The new screen is up, still behind the cover.</summary>
    Task OnNewScreenLoaded(IScreenDetail newScreen);

    /// <summary>The old screen is covered.</summary>
    void EnableTransitionOverlay();

    /// <summary>Whether the old screen goes before the visible part.</summary>
    bool DisposeOldScreenBeforeAnimation { get; }

    Task Animate(bool deactivateOnComplete);

    /// <summary>After the change, whatever came of it.</summary>
    void Cleanup();
}

/// <summary>A transition as data. Each change works on a copy of its own.</summary>
public abstract class AScreenTransition : DataAsset, IScreenTransition
{
    /// <summary>Whether it also runs while the game is paused.</summary>
    public bool UseUnscaledDeltaTime;

    public abstract bool DisposeOldScreenBeforeAnimation { get; }

    public virtual AScreenChangeController? GetCustomController(ScreenManager screenManager) => null;

    public abstract Task OnOldScreenClosing(IScreenDetail? oldScreen);

    public abstract Task OnNewScreenLoaded(IScreenDetail newScreen);

    public virtual void EnableTransitionOverlay()
    {
    }

    public abstract Task Animate(bool deactivateOnComplete);

    public virtual void Cleanup()
    {
    }

    /// <summary>Shows all steps from 0 to 1.</summary>
    protected Task Run(float seconds, Ease ease, Action<float> show)
    {
        float progress = 0;
        return Tweens.To(() => progress, value => show(progress = value), 1f, seconds)
            .SetEase(ease).SetUnscaled(UseUnscaledDeltaTime).WaitForEnd();
    }
}
