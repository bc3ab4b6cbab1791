using System.Numerics;
using Engine.Objects;
using Engine.Tweening;
using Tesk.TweenAnimations.Actions;

namespace Tesk.View.Windows.Animation.PlainTween;

/// <summary>Takes the place, the size or the rotation of an object from one value to another.</summary>
public abstract class APlainTweenTransformAnimation : APlainTweenAnimation<Vector3>
{
    public Vector3 StartState = Vector3.One;
    public Vector3 EndState;

    protected override Vector3 Start => StartState;

    protected override Vector3 End => EndState;
}

/// <summary>Slides a canvas element by its place from the anchors; other objects are left alone.</summary>
public sealed class PlainTweenAnchoredPos3DAnimation : APlainTweenTransformAnimation
{
    protected override Property? Find(SceneObject target) => target.Transform is RectTransform place
        ? new Property(
            () => new Vector3(place.AnchoredPosition, place.LocalPosition.Z),
            value => (place.AnchoredPosition, place.LocalPosition) = (new Vector2(value.X, value.Y), place.LocalPosition with { Z = value.Z }))
        : null;
}

/// <summary>Moves an object of any kind within its parent.</summary>
public sealed class PlainTweenTranslateAnimation : APlainTweenTransformAnimation
{
    protected override Property Find(SceneObject target) => new(() => target.Transform.LocalPosition, value => target.Transform.LocalPosition = value);
}

/// <summary>Shrinks an object from full size to nothing, unless the data says otherwise.</summary>
public sealed class PlainTweenScaleAnimation : APlainTweenTransformAnimation
{
    protected override Property Find(SceneObject target) => new(() => target.Transform.LocalScale, value => target.Transform.LocalScale = value);
}

/// <summary>Angles are degrees.</summary>
public sealed class PlainTweenRotateAnimation : APlainTweenTransformAnimation
{
    public RotateMode RotateMode;

    protected override Property Find(SceneObject target) =>
        new(() => target.Transform.LocalRotation.ToDegrees(), value => target.Transform.LocalRotation = value.ToRotation());

    protected override Tween? GetAnimationTween(SceneObject target, float seconds)
    {
        var turn = new TransformLocalRotateTweenAction { _EndValue = EndState, _RotateMode = RotateMode, _Duration = seconds };
        turn.TryGetTween(target, out var tween);
        return tween?.SetTarget(target);
    }
}
