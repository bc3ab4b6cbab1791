using System.Numerics;
using Engine.Objects;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Ends at a place of its own or at that of another object.</summary>
public abstract class ATransformMoveTweenAction<TValue> : AValueTweenAction<Transform, TValue> where TValue : struct
{
    public PositionTargetType _TargetType;
    public Transform? _Target;

    protected override TValue GetEnd(Transform target) => _TargetType switch
    {
        PositionTargetType.Value => _EndValue,
        PositionTargetType.Transform => Get(_Target ?? throw new InvalidOperationException($"{this} has no target to move to.")),
        _ => throw new ArgumentOutOfRangeException(nameof(_TargetType), _TargetType, null),
    };
}

/// <summary>Moves an object to a place in the world, or to where another object is when the animation is built.</summary>
public sealed class TransformMoveTweenAction : ATransformMoveTweenAction<Vector3>
{
    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;
}

/// <summary>Moves an object sideways in the world; its other coordinates are left to others.</summary>
public sealed class TransformMoveXTweenAction : ATransformMoveTweenAction<float>
{
    protected override float Get(Transform target) => target.Position.X;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { X = value };
}

/// <summary>Moves an object up or down in the world; its other coordinates are left to others.</summary>
public sealed class TransformMoveYTweenAction : ATransformMoveTweenAction<float>
{
    protected override float Get(Transform target) => target.Position.Y;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Y = value };
}

/// <summary>Moves an object in depth only; its other coordinates are left to others.</summary>
public sealed class TransformMoveZTweenAction : ATransformMoveTweenAction<float>
{
    protected override float Get(Transform target) => target.Position.Z;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Z = value };
}

/// <summary>Moves an object to a place within its parent, with which it still goes along.</summary>
public sealed class TransformLocalMoveTweenAction : AValueTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

/// <summary>Moves an object along its parent's x axis; its other coordinates are left to others.</summary>
public sealed class TransformLocalMoveXTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalPosition.X;

    protected override void Set(Transform target, float value) => target.LocalPosition = target.LocalPosition with { X = value };
}

/// <summary>Moves an object along its parent's y axis; its other coordinates are left to others.</summary>
public sealed class TransformLocalMoveYTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalPosition.Y;

    protected override void Set(Transform target, float value) => target.LocalPosition = target.LocalPosition with { Y = value };
}

/// <summary>Moves an object along its parent's z axis; its other coordinates are left to others.</summary>
public sealed class TransformLocalMoveZTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalPosition.Z;

    protected override void Set(Transform target, float value) => target.LocalPosition = target.LocalPosition with { Z = value };
}

/// <summary>Moves an object by a distance in the world, from where it is when the animation is built.</summary>
public sealed class TransformRelativeMoveTweenAction : AValueTweenAction<Transform, Vector3>
{
    protected override Vector3 GetEnd(Transform target) => Get(target) + _EndValue;

    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;
}

/// <summary>Moves an object sideways by a distance in the world; its other coordinates are left to others.</summary>
public sealed class TransformRelativeMoveXTweenAction : ARelativeTweenAction<Transform>
{
    protected override float Get(Transform target) => target.Position.X;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { X = value };
}

/// <summary>Moves an object up or down by a distance in the world; its other coordinates are left to others.</summary>
public sealed class TransformRelativeMoveYTweenAction : ARelativeTweenAction<Transform>
{
    protected override float Get(Transform target) => target.Position.Y;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Y = value };
}

/// <summary>Moves an object in depth by a distance in the world; its other coordinates are left to others.</summary>
public sealed class TransformRelativeMoveZTweenAction : ARelativeTweenAction<Transform>
{
    protected override float Get(Transform target) => target.Position.Z;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Z = value };
}

/// <summary>Lets an object grow or shrink, with everything below it.</summary>
public sealed class TransformScaleTweenAction : AValueTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}

/// <summary>Makes an object wider or narrower without a change to its height.</summary>
public sealed class TransformScaleXTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalScale.X;

    protected override void Set(Transform target, float value) => target.LocalScale = target.LocalScale with { X = value };
}

/// <summary>Makes an object higher or lower without a change to its width.</summary>
public sealed class TransformScaleYTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalScale.Y;

    protected override void Set(Transform target, float value) => target.LocalScale = target.LocalScale with { Y = value };
}

/// <summary>Makes an object deeper or flatter without a change to its width and height.</summary>
public sealed class TransformScaleZTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalScale.Z;

    protected override void Set(Transform target, float value) => target.LocalScale = target.LocalScale with { Z = value };
}

/// <summary>Adds a way through the world to the movements of other animations.</summary>
public sealed class TransformBlendableMoveByTweenAction : AChangeByTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;
}

/// <summary>Adds a way within the parent to the movements of other animations.</summary>
public sealed class TransformBlendableLocalMoveByTweenAction : AChangeByTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

/// <summary>Adds to the size of an object while other animations change it too. It follows no path, whatever its name says.</summary>
public sealed class TransformLocalPathTweenAction : AChangeByTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}

/// <summary>Has an object hop to a place in the world, or to where another object is when the animation is built.</summary>
public sealed class TransformJumpTweenAction : AJumpTweenAction<Transform>
{
    public PositionTargetType _TargetType;
    public Transform? _Target;

    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;

    protected override Vector3 GetEnd() => _TargetType == PositionTargetType.Transform ? _Target!.Position : _EndValue;
}

/// <summary>Has an object hop to a place within its parent.</summary>
public sealed class TransformLocalJumpTweenAction : AJumpTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

/// <summary>Knocks an object out of its place within the parent and lets it swing back.</summary>
public sealed class TransformPunchPositionTweenAction : APunchTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

/// <summary>Lets an object swell or shrink for a moment and swing back to its size.</summary>
public sealed class TransformPunchScaleTweenAction : APunchTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}

/// <summary>Shakes an object about its place within the parent.</summary>
public sealed class TransformShakePositionTweenAction : AShakeTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

/// <summary>Throws the size of an object about until it comes to rest where it was.</summary>
public sealed class TransformShakeScaleTweenAction : AShakeTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}
