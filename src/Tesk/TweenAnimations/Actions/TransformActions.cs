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

public sealed class TransformMoveTweenAction : ATransformMoveTweenAction<Vector3>
{
    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;
}

public sealed class TransformMoveXTweenAction : ATransformMoveTweenAction<float>
{
    protected override float Get(Transform target) => target.Position.X;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { X = value };
}

public sealed class TransformMoveYTweenAction : ATransformMoveTweenAction<float>
{
    protected override float Get(Transform target) => target.Position.Y;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Y = value };
}

public sealed class TransformMoveZTweenAction : ATransformMoveTweenAction<float>
{
    protected override float Get(Transform target) => target.Position.Z;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Z = value };
}

public sealed class TransformLocalMoveTweenAction : AValueTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

public sealed class TransformLocalMoveXTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalPosition.X;

    protected override void Set(Transform target, float value) => target.LocalPosition = target.LocalPosition with { X = value };
}

public sealed class TransformLocalMoveYTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalPosition.Y;

    protected override void Set(Transform target, float value) => target.LocalPosition = target.LocalPosition with { Y = value };
}

public sealed class TransformLocalMoveZTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalPosition.Z;

    protected override void Set(Transform target, float value) => target.LocalPosition = target.LocalPosition with { Z = value };
}

public sealed class TransformRelativeMoveTweenAction : AValueTweenAction<Transform, Vector3>
{
    protected override Vector3 GetEnd(Transform target) => Get(target) + _EndValue;

    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;
}

public sealed class TransformRelativeMoveXTweenAction : ARelativeTweenAction<Transform>
{
    protected override float Get(Transform target) => target.Position.X;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { X = value };
}

public sealed class TransformRelativeMoveYTweenAction : ARelativeTweenAction<Transform>
{
    protected override float Get(Transform target) => target.Position.Y;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Y = value };
}

public sealed class TransformRelativeMoveZTweenAction : ARelativeTweenAction<Transform>
{
    protected override float Get(Transform target) => target.Position.Z;

    protected override void Set(Transform target, float value) => target.Position = target.Position with { Z = value };
}

public sealed class TransformScaleTweenAction : AValueTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}

public sealed class TransformScaleXTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalScale.X;

    protected override void Set(Transform target, float value) => target.LocalScale = target.LocalScale with { X = value };
}

public sealed class TransformScaleYTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalScale.Y;

    protected override void Set(Transform target, float value) => target.LocalScale = target.LocalScale with { Y = value };
}

public sealed class TransformScaleZTweenAction : AValueTweenAction<Transform, float>
{
    protected override float Get(Transform target) => target.LocalScale.Z;

    protected override void Set(Transform target, float value) => target.LocalScale = target.LocalScale with { Z = value };
}

public sealed class TransformBlendableMoveByTweenAction : AChangeByTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;
}

public sealed class TransformBlendableLocalMoveByTweenAction : AChangeByTweenAction<Transform, Vector3>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

public sealed class TransformJumpTweenAction : AJumpTweenAction<Transform>
{
    public PositionTargetType _TargetType;
    public Transform? _Target;

    protected override Vector3 Get(Transform target) => target.Position;

    protected override void Set(Transform target, Vector3 value) => target.Position = value;

    protected override Vector3 GetEnd() => _TargetType == PositionTargetType.Transform ? _Target!.Position : _EndValue;
}

public sealed class TransformLocalJumpTweenAction : AJumpTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

public sealed class TransformPunchPositionTweenAction : APunchTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

public sealed class TransformPunchScaleTweenAction : APunchTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}

public sealed class TransformShakePositionTweenAction : AShakeTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalPosition;

    protected override void Set(Transform target, Vector3 value) => target.LocalPosition = value;
}

public sealed class TransformShakeScaleTweenAction : AShakeTweenAction<Transform>
{
    protected override Vector3 Get(Transform target) => target.LocalScale;

    protected override void Set(Transform target, Vector3 value) => target.LocalScale = value;
}
