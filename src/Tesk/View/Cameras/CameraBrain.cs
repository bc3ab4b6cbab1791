using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweening;

namespace Tesk.View.Cameras;

/// <summary>
/// Makes the camera on its object follow the current <see cref="VirtualCamera"/>, and fly to the next one when that changes. Without
/// one, the camera stays where it is.
/// </summary>
public sealed class CameraBrain : Component
{
    public float _BlendSeconds = .8f;
    public Ease _BlendEase = Ease.InOutQuad;

    private Camera _camera = null!;
    private VirtualCamera? _target;
    private View _start;
    private double _startTime;

    protected override void OnCreate() => _camera = Object.Find<Camera>()!;

    /// <summary>The camera may have been moved in the meantime, so it doesn't fly when it starts to follow again.</summary>
    protected override void OnDeactivate() => _target = null;

    protected override void OnLateFrame()
    {
        if (VirtualCamera.Current is not { } target)
            return;

        if (target != _target)
        {
            _start = new View(Transform.Position, Transform.Rotation, _camera.FieldOfView, _camera.OrthographicSize);
            _startTime = _target is null ? double.NegativeInfinity : Time.Now;
            _target = target;
        }

        float progress = Easing.Evaluate(_BlendEase, Time.Now - _startTime, _BlendSeconds);
        Transform.Position = Vector3.Lerp(_start.Position, target.Transform.Position, progress);
        Transform.Rotation = Quaternion.Slerp(_start.Rotation, target.Transform.Rotation, progress);
        _camera.FieldOfView = float.Lerp(_start.FieldOfView, target._FieldOfView, progress);
        _camera.OrthographicSize = float.Lerp(_start.OrthographicSize, target._OrthographicSize, progress);
    }

    private readonly record struct View(Vector3 Position, Quaternion Rotation, float FieldOfView, float OrthographicSize);
}
