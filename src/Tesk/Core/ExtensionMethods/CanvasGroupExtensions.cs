using Engine.Tweening;
using Engine.Ui;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Shows and hides whole groups of canvas elements. A hidden group lets the pointer through.</summary>
public static class CanvasGroupExtensions
{
    /// <summary>At once, whatever fade is running.</summary>
    public static void SetVisible(this CanvasGroup group, bool visible)
    {
        Tweens.Kill(group);
        group.SetReacting(visible);
        group.Alpha = visible ? 1 : 0;
    }

    /// <summary>Reacts or ceases to react at once and fades over the duration.</summary>
    public static void SetVisible(this CanvasGroup group, bool visible, float fadeDuration, Ease ease)
    {
        Tweens.Kill(group);
        group.SetReacting(visible);
        group.Fade(visible, fadeDuration, ease);
    }

    /// <summary>A fade that switches the reactions when it starts and leaves other fades running.</summary>
    public static Tween TweenVisible(this CanvasGroup group, bool visible, float fadeDuration, Ease ease) =>
        group.Fade(visible, fadeDuration, ease).OnStart(() => group.SetReacting(visible));

    private static Tween Fade(this CanvasGroup group, bool visible, float duration, Ease ease) =>
        group.FadeTo(visible ? 1 : 0, duration).SetEase(ease).SetTarget(group);

    private static void SetReacting(this CanvasGroup group, bool reacts)
    {
        group.Interactable = reacts;
        group.BlocksPointer = reacts;
    }
}
