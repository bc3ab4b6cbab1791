using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweening;

namespace Tesk.TweenAnimations.Actions;

public sealed class CameraAspectTweenAction : AValueTweenAction<Camera, float>
{
    protected override float Get(Camera target) => target.Aspect;

    protected override void Set(Camera target, float value) => target.Aspect = value;
}

public sealed class CameraFarClipPlaneTweenAction : AValueTweenAction<Camera, float>
{
    protected override float Get(Camera target) => target.Far;

    protected override void Set(Camera target, float value) => target.Far = value;
}

public sealed class CameraNearClipPlaneTweenAction : AValueTweenAction<Camera, float>
{
    protected override float Get(Camera target) => target.Near;

    protected override void Set(Camera target, float value) => target.Near = value;
}

public sealed class CameraFieldOfViewTweenAction : AValueTweenAction<Camera, float>
{
    protected override float Get(Camera target) => target.FieldOfView;

    protected override void Set(Camera target, float value) => target.FieldOfView = value;
}

public sealed class CameraOrthoSizeTweenAction : AValueTweenAction<Camera, float>
{
    protected override float Get(Camera target) => target.OrthographicSize;

    protected override void Set(Camera target, float value) => target.OrthographicSize = value;
}

public sealed class CameraColorTweenAction : AColorTweenAction<Camera>
{
    protected override Color Get(Camera target) => target.Background;

    protected override void Set(Camera target, Color value) => target.Background = value;
}

public sealed class CameraRectTweenAction : ATweenObjectAction<Camera>
{
    public Rect _Rect = new(0, 0, 1, 1);

    protected override Tween GetTween(Camera target) => Tweens.To(
        () => new Vector4(target.Viewport.X, target.Viewport.Y, target.Viewport.Width, target.Viewport.Height),
        value => target.Viewport = new Rect(value.X, value.Y, value.Z, value.W),
        new Vector4(_Rect.X, _Rect.Y, _Rect.Width, _Rect.Height), _Duration);
}

public sealed class CameraShakePositionTweenAction : AShakeTweenAction<Camera>
{
    protected override Vector3 Get(Camera target) => target.Transform.LocalPosition;

    protected override void Set(Camera target, Vector3 value) => target.Transform.LocalPosition = value;
}

public sealed class CameraShakeRotationTweenAction : AShakeTweenAction<Camera>
{
    protected override Vector3 Get(Camera target) => target.Transform.LocalRotation.ToDegrees();

    protected override void Set(Camera target, Vector3 value) => target.Transform.LocalRotation = value.ToRotation();
}
