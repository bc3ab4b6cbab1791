using Engine.Objects;
using Engine.Ui;
using Tesk.Core.ExtensionMethods;

namespace Tesk.View.Windows.Animation.PlainTween;

/// <summary>Fades an object, from invisible to solid unless the data says otherwise.</summary>
public abstract class APlainTweenAlphaAnimation : APlainTweenAnimation<float>
{
    public float StartAlpha;
    public float EndAlpha = 1;

    protected override float Start => StartAlpha;

    protected override float End => EndAlpha;
}

/// <summary>Fades an object together with everything below it, by its canvas group.</summary>
public sealed class PlainTweenCanvasGroupAnimation : APlainTweenAlphaAnimation
{
    protected override Property? Find(SceneObject target) =>
        target.Find<CanvasGroup>() is { } group ? new Property(() => group.Alpha, value => group.Alpha = value) : null;
}

/// <summary>Fades the object's own graphic and nothing below it.</summary>
public sealed class PlainTweenGraphicAlphaAnimation : APlainTweenAlphaAnimation
{
    protected override Property? Find(SceneObject target) =>
        target.Find<Graphic>() is { } graphic ? new Property(() => graphic.Color.A, graphic.SetAlpha) : null;
}
