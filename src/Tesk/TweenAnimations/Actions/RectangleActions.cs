using System.Numerics;
using Engine.Objects;
using Engine.Tweening;
using Tesk.DataStructures;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Ends at a place of its own or at that of another rectangle.</summary>
public abstract class AAnchorMoveTweenAction<TValue> : APropertyTweenAction<RectTransform, TValue> where TValue : struct
{
    public PositionTargetType _TargetType;
    public RectTransform? _Target;

    /// <summary>Whole numbers only.</summary>
    public bool _Snapping;

    protected abstract TValue OwnEnd { get; }

    protected override TValue GetEnd(RectTransform target) => _TargetType switch
    {
        PositionTargetType.Value => OwnEnd,
        PositionTargetType.Transform => Get(_Target ?? throw new InvalidOperationException($"{this} has no target to move to.")),
        _ => throw new ArgumentOutOfRangeException(nameof(_TargetType), _TargetType, null),
    };

    protected override ValueTween<TValue> GetTween(RectTransform target) => base.GetTween(target).SetSnapping(_Snapping);
}

/// <summary>Moves a canvas element to a place that is counted from its anchors.</summary>
public sealed class RectTransformAnchorPosTweenAction : AAnchorMoveTweenAction<Vector2>
{
    public Vector2 _EndValue;

    protected override Vector2 OwnEnd => _EndValue;

    protected override Vector2 Get(RectTransform target) => target.AnchoredPosition;

    protected override void Set(RectTransform target, Vector2 value) => target.AnchoredPosition = value;
}

/// <summary>Moves a canvas element sideways only, so that others can move it up and down at the same time.</summary>
public sealed class RectTransformAnchorPosXTweenAction : AAnchorMoveTweenAction<float>
{
    public float _EndXValue;

    protected override float OwnEnd => _EndXValue;

    protected override float Get(RectTransform target) => target.AnchoredPosition.X;

    protected override void Set(RectTransform target, float value) => target.AnchoredPosition = target.AnchoredPosition with { X = value };
}

/// <summary>Moves a canvas element up or down only, so that others can move it sideways at the same time.</summary>
public sealed class RectTransformAnchorPosYTweenAction : AAnchorMoveTweenAction<float>
{
    public float _EndYValue;

    protected override float OwnEnd => _EndYValue;

    protected override float Get(RectTransform target) => target.AnchoredPosition.Y;

    protected override void Set(RectTransform target, float value) => target.AnchoredPosition = target.AnchoredPosition with { Y = value };
}

/// <summary>Moves a canvas element by a distance from where it is when the animation is built.</summary>
public sealed class RectTransformRelativeMoveAnchorPosTweenAction : AValueTweenAction<RectTransform, Vector2>
{
    protected override Vector2 GetEnd(RectTransform target) => Get(target) + _EndValue;

    protected override Vector2 Get(RectTransform target) => target.AnchoredPosition;

    protected override void Set(RectTransform target, Vector2 value) => target.AnchoredPosition = value;
}

/// <summary>Moves a canvas element sideways by a distance; its height is left to others.</summary>
public sealed class RectTransformRelativeMoveAnchorPosXTweenAction : ARelativeTweenAction<RectTransform>
{
    protected override float Get(RectTransform target) => target.AnchoredPosition.X;

    protected override void Set(RectTransform target, float value) => target.AnchoredPosition = target.AnchoredPosition with { X = value };
}

/// <summary>Moves a canvas element up or down by a distance; its way sideways is left to others.</summary>
public sealed class RectTransformRelativeMoveAnchorPosYTweenAction : ARelativeTweenAction<RectTransform>
{
    protected override float Get(RectTransform target) => target.AnchoredPosition.Y;

    protected override void Set(RectTransform target, float value) => target.AnchoredPosition = target.AnchoredPosition with { Y = value };
}

/// <summary>Ties the lower left corner of a canvas element to another point of its parent.</summary>
public sealed class RectTransformAnchorMinTweenAction : AValueTweenAction<RectTransform, Vector2>
{
    protected override Vector2 Get(RectTransform target) => target.AnchorMin;

    protected override void Set(RectTransform target, Vector2 value) => target.AnchorMin = value;
}

/// <summary>Ties the upper right corner of a canvas element to another point of its parent.</summary>
public sealed class RectTransformAnchorMaxTweenAction : AValueTweenAction<RectTransform, Vector2>
{
    protected override Vector2 Get(RectTransform target) => target.AnchorMax;

    protected override void Set(RectTransform target, Vector2 value) => target.AnchorMax = value;
}

/// <summary>Moves the point that an element's position means and around which it turns.</summary>
public sealed class RectTransformPivotTweenAction : AValueTweenAction<RectTransform, Vector2>
{
    protected override Vector2 Get(RectTransform target) => target.Pivot;

    protected override void Set(RectTransform target, Vector2 value) => target.Pivot = value;
}

/// <summary>Moves an element's pivot sideways only, so that others can move it up and down at the same time.</summary>
public sealed class RectTransformPivotXTweenAction : AValueTweenAction<RectTransform, float>
{
    protected override float Get(RectTransform target) => target.Pivot.X;

    protected override void Set(RectTransform target, float value) => target.Pivot = target.Pivot with { X = value };
}

/// <summary>Moves an element's pivot up or down only, so that others can move it sideways at the same time.</summary>
public sealed class RectTransformPivotYTweenAction : AValueTweenAction<RectTransform, float>
{
    protected override float Get(RectTransform target) => target.Pivot.Y;

    protected override void Set(RectTransform target, float value) => target.Pivot = target.Pivot with { Y = value };
}

/// <summary>Resizes a canvas element; for a stretched one the size counts beyond the distance of its anchors.</summary>
public sealed class RectTransformSizeDeltaTweenAction : AValueTweenAction<RectTransform, Vector2>
{
    protected override Vector2 Get(RectTransform target) => target.SizeDelta;

    protected override void Set(RectTransform target, Vector2 value) => target.SizeDelta = value;
}

/// <summary>Makes a canvas element wider or narrower, while others may change its height.</summary>
public sealed class RectTransformSizeDeltaWidthTweenAction : AValueTweenAction<RectTransform, float>
{
    protected override float Get(RectTransform target) => target.SizeDelta.X;

    protected override void Set(RectTransform target, float value) => target.SizeDelta = target.SizeDelta with { X = value };
}

/// <summary>Makes a canvas element higher or lower, while others may change its width.</summary>
public sealed class RectTransformSizeDeltaHeightTweenAction : AValueTweenAction<RectTransform, float>
{
    protected override float Get(RectTransform target) => target.SizeDelta.Y;

    protected override void Set(RectTransform target, float value) => target.SizeDelta = target.SizeDelta with { Y = value };
}

/// <summary>Has a canvas element hop to a place that is counted from its anchors.</summary>
public sealed class RectTransformJumpAnchorPosTweenAction : AJumpTweenAction<RectTransform>
{
    protected override Vector3 Get(RectTransform target) => new(target.AnchoredPosition, 0);

    protected override void Set(RectTransform target, Vector3 value) => target.AnchoredPosition = new Vector2(value.X, value.Y);
}

/// <summary>Knocks a canvas element out of its place and lets it swing back; the push is in canvas units.</summary>
public sealed class RectTransformPunchAnchorPosTweenAction : APunchTweenAction<RectTransform>
{
    protected override Vector3 Get(RectTransform target) => new(target.AnchoredPosition, 0);

    protected override void Set(RectTransform target, Vector3 value) => target.AnchoredPosition = new Vector2(value.X, value.Y);
}

/// <summary>Shakes a canvas element in its place; the strength is in canvas units.</summary>
public sealed class RectTransformShakeAnchorPosTweenAction : AShakeTweenAction<RectTransform>
{
    protected override Vector3 Get(RectTransform target) => new(target.AnchoredPosition, 0);

    protected override void Set(RectTransform target, Vector3 value) => target.AnchoredPosition = new Vector2(value.X, value.Y);
}

/// <summary>Takes the whole place to where a snapshot has it.</summary>
public sealed class RectSnapshotTweenPreset : ATweenObjectAction<RectTransform>
{
    public RectSnapshot _Snapshot = new();

    protected override Tween GetTween(RectTransform target) => target.TweenMorph(_Snapshot, _Duration);
}
