using System.Numerics;
using Engine.Objects;
using Engine.Tweening;
using Tesk.Utils.Helpers;

namespace Tesk.TweenAnimations.Actions;

/// <summary>How a rotation finds its way.</summary>
public enum RotateMode
{
    /// <summary>The shorter way round.</summary>
    Fast = 0,

    /// <summary>As many turns as the angles say.</summary>
    FastBeyond360 = 1,

    /// <summary>Adds the angles, around the axes of the world.</summary>
    WorldAxisAdd = 2,

    /// <summary>Adds the angles, around the target's own axes.</summary>
    LocalAxisAdd = 3,
}

/// <summary>Turns to angles in degrees.</summary>
public abstract class ARotateTweenAction<T> : ATweenObjectAction<T> where T : class
{
    public Vector3 _EndValue;
    public RotateMode _RotateMode;

    protected abstract Quaternion Get(T target);

    protected abstract void Set(T target, Quaternion value);

    protected override Tween GetTween(T target)
    {
        if (_RotateMode == RotateMode.Fast)
            return Tweens.To(() => Get(target), value => Set(target, value), _EndValue.ToRotation(), _Duration);

        return Tweens.Along(() => Get(target), value => Set(target, value), At, _Duration);
    }

    private Quaternion At(Quaternion start, float share) => _RotateMode switch
    {
        RotateMode.FastBeyond360 => Vector3.Lerp(start.ToDegrees(), _EndValue, share).ToRotation(),
        RotateMode.WorldAxisAdd => (_EndValue * share).ToRotation() * start,
        RotateMode.LocalAxisAdd => start * (_EndValue * share).ToRotation(),
        _ => throw new ArgumentOutOfRangeException(nameof(_RotateMode), _RotateMode, null),
    };
}

/// <summary>Turns an object to angles in the world, however its parent is turned.</summary>
public sealed class TransformRotateTweenAction : ARotateTweenAction<Transform>
{
    protected override Quaternion Get(Transform target) => target.Rotation;

    protected override void Set(Transform target, Quaternion value) => target.Rotation = value;
}

/// <summary>Turns an object to angles within its parent.</summary>
public sealed class TransformLocalRotateTweenAction : ARotateTweenAction<Transform>
{
    protected override Quaternion Get(Transform target) => target.LocalRotation;

    protected override void Set(Transform target, Quaternion value) => target.LocalRotation = value;
}

/// <summary>Turns an object in the world the shortest way; the end is a whole rotation instead of angles.</summary>
public sealed class TransformRotateQuaternionTweenAction : AValueTweenAction<Transform, Quaternion>
{
    protected override Quaternion Get(Transform target) => target.Rotation;

    protected override void Set(Transform target, Quaternion value) => target.Rotation = value;
}

/// <summary>Turns an object within its parent the shortest way; the end is a whole rotation instead of angles.</summary>
public sealed class TransformLocalRotateQuaternionTweenAction : AValueTweenAction<Transform, Quaternion>
{
    protected override Quaternion Get(Transform target) => target.LocalRotation;

    protected override void Set(Transform target, Quaternion value) => target.LocalRotation = value;
}

/// <summary>Turns by angles in degrees while others turn the same object.</summary>
public abstract class ABlendableRotateTweenAction : ATweenObjectAction<Transform>
{
    public Vector3 _ByValue;

    /// <summary>All but <see cref="RotateMode.Fast"/> make as many turns as the angles say.</summary>
    public RotateMode _RotateMode;

    protected abstract Quaternion Get(Transform target);

    protected abstract void Set(Transform target, Quaternion value);

    protected override Tween GetTween(Transform target)
    {
        if (_RotateMode == RotateMode.Fast)
            return Tweens.To(() => Get(target), value => Set(target, value), _ByValue.ToRotation(), _Duration).SetRelative().SetBlended();

        // Each step adds what is new since the last one, so that others can add theirs.
        var shown = Quaternion.Identity;
        float share = 0;
        return Tweens.To(() => share, Add, 1f, _Duration);

        void Add(float value)
        {
            share = value;
            var turn = (_ByValue * value).ToRotation();
            var step = _RotateMode == RotateMode.WorldAxisAdd ? turn * Quaternion.Inverse(shown) : Quaternion.Inverse(shown) * turn;
            Set(target, _RotateMode == RotateMode.WorldAxisAdd ? step * Get(target) : Get(target) * step);
            shown = turn;
        }
    }
}

/// <summary>Adds a turn in the world to those of other animations.</summary>
public sealed class TransformBlendableRotateByTweenAction : ABlendableRotateTweenAction
{
    protected override Quaternion Get(Transform target) => target.Rotation;

    protected override void Set(Transform target, Quaternion value) => target.Rotation = value;
}

/// <summary>Adds a turn within the parent to those of other animations.</summary>
public sealed class TransformBlendableLocalRotateByTweenAction : ABlendableRotateTweenAction
{
    protected override Quaternion Get(Transform target) => target.LocalRotation;

    protected override void Set(Transform target, Quaternion value) => target.LocalRotation = value;
}

/// <summary>Knocks an object round and lets it swing back; the push is in degrees.</summary>
public sealed class TransformPunchRotationTweenAction : APunchTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalRotation.ToDegrees();

    protected override void Set(Transform target, Vector3 value) => target.LocalRotation = value.ToRotation();
}

/// <summary>Has an object wobble within its parent; the strength is in degrees.</summary>
public sealed class TransformShakeRotationTweenAction : AShakeTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalRotation.ToDegrees();

    protected override void Set(Transform target, Vector3 value) => target.LocalRotation = value.ToRotation();
}

/// <summary>Coordinates in which a turn takes no notice of its goal.</summary>
[Flags]
public enum AxisConstraint
{
    None = 0,
    X = 2,
    Y = 4,
    Z = 8,
}

/// <summary>Turns towards a point or another object.</summary>
public abstract class ALookAtTweenAction<T> : ATweenObjectAction<T> where T : class
{
    public PositionTargetType _TargetType;
    public Vector3 _Towards;
    public Transform? _Target;
    public AxisConstraint _AxisConstraint;

    /// <summary>What stays above.</summary>
    public Vector3 _UpVector = Vector3.UnitY;

    protected abstract Vector3 GetPosition(T target);

    protected abstract Quaternion Get(T target);

    protected abstract void Set(T target, Quaternion value);

    protected override Tween? GetTween(T target)
    {
        var way = (_TargetType == PositionTargetType.Transform ? _Target!.Position : _Towards) - GetPosition(target);
        if (_AxisConstraint.HasFlag(AxisConstraint.X))
            way.X = 0;

        if (_AxisConstraint.HasFlag(AxisConstraint.Y))
            way.Y = 0;

        if (_AxisConstraint.HasFlag(AxisConstraint.Z))
            way.Z = 0;

        return way == Vector3.Zero
            ? null
            : Tweens.To(() => Get(target), value => Set(target, value), MathHelper.LookRotation(way, _UpVector), _Duration);
    }
}

/// <summary>Turns an object to face the place where its goal is when the animation is built.</summary>
public sealed class TransformLookAtTweenAction : ALookAtTweenAction<Transform>
{
    protected override Vector3 GetPosition(Transform target) => target.Position;

    protected override Quaternion Get(Transform target) => target.Rotation;

    protected override void Set(Transform target, Quaternion value) => target.Rotation = value;
}
