using System.Numerics;
using Engine.Objects;
using Engine.Tweening;
using Tesk.Utils.Helpers;

namespace Tesk.Core.ExtensionMethods;

/// <summary>
/// Tweens that plain values do not offer. Each plays at once and has the thing that it moves as its target: ending the
/// tweens of that thing ends it.
/// </summary>
public static partial class TweeningExtensions
{
    /// <summary>Straight to another object, which may itself be moving.</summary>
    /// <param name="targetModifier">The place to aim at; null is the other object's own.</param>
    public static Tween TweenMove(
        this Transform moved, Transform target, float duration, Func<Transform, Vector3>? targetModifier = null)
    {
        var aim = new Aim(moved, target, targetModifier);
        float at = 0;
        return Tweens.To(() => at, Move, 1f, duration).SetTarget(moved);

        // What is left of the way shrinks with what is left of the time, so a moving target is met exactly at the end.
        void Move(float progress)
        {
            float step = at >= 1 ? 1 : Math.Clamp((progress - at) / (1 - at), 0, 1);
            moved.Position = Vector3.Lerp(moved.Position, aim.Point, step);
            at = progress;
        }
    }

    /// <summary>To another object in an arc from where the thing stands now.</summary>
    /// <param name="forward">The arc bends away from the plane of this direction and the way.</param>
    /// <param name="amplitude">The height of the arc in its middle.</param>
    /// <param name="rotate">Whether the thing turns along its path.</param>
    public static Tween TweenMoveParabola(
        this Transform moved,
        Transform target,
        Vector3 forward,
        float amplitude,
        float duration,
        bool rotate = false,
        Func<Transform, Vector3>? targetModifier = null) =>
        MoveParabola(moved, new Aim(moved, target, targetModifier), way => Upright(way, forward), amplitude, duration, rotate);

    /// <summary>The same with the direction in which the arc bends; its length scales the height.</summary>
    public static Tween TweenMoveParabolaWithNormal(
        this Transform moved,
        Transform target,
        Vector3 normal,
        float amplitude,
        float duration,
        bool rotate = false,
        Func<Transform, Vector3>? targetModifier = null) =>
        MoveParabola(moved, new Aim(moved, target, targetModifier), _ => normal, amplitude, duration, rotate);

    /// <summary>An ease that is at the end after half the time and back at the start after all of it.</summary>
    public static float ParabolaEase(float share) => 1 - (2 * share - 1) * (2 * share - 1);

    public static Tween TweenSizeDeltaX(
        this RectTransform rectangle, float endValue, float duration, bool snapping = false) =>
        Tweens.To(() => rectangle.SizeDelta.X, width => rectangle.SizeDelta = rectangle.SizeDelta.WithX(width), endValue, duration)
            .SetSnapping(snapping)
            .SetTarget(rectangle);

    public static Tween TweenSizeDeltaY(
        this RectTransform rectangle, float endValue, float duration, bool snapping = false) =>
        Tweens.To(() => rectangle.SizeDelta.Y, height => rectangle.SizeDelta = rectangle.SizeDelta.WithY(height), endValue, duration)
            .SetSnapping(snapping)
            .SetTarget(rectangle);

    private static Tween MoveParabola(
        Transform moved, Aim aim, Func<Vector3, Vector3> normalOf, float amplitude, float duration, bool rotate)
    {
        var start = moved.Position;
        float at = 0;
        return Tweens.To(() => at, Move, 1f, duration).SetTarget(moved);

        void Move(float progress)
        {
            at = progress;
            var way = aim.Point - start;
            var next = start + way * Math.Clamp(progress, 0, 1) + normalOf(way) * (ParabolaEase(progress) * amplitude);
            var step = next - moved.Position;
            moved.Position = next;
            if (rotate && step.LengthSquared() >= 1e-10f)
                moved.Rotation = MathHelper.LookRotation(step);
        }
    }

    private static Vector3 Upright(Vector3 way, Vector3 forward) =>
        MathHelper.SetVectorLength(Vector3.Cross(way, forward), 1);

    /// <summary>
    /// Where a tween goes. It keeps the last place of a target that was destroyed on the way; one that was gone before is
    /// not flown to at all.
    /// </summary>
    private sealed class Aim
    {
        private readonly Transform _target;
        private readonly Func<Transform, Vector3>? _modifier;
        private Vector3 _last;

        public Aim(Transform moved, Transform target, Func<Transform, Vector3>? modifier)
        {
            _target = target;
            _modifier = modifier;
            _last = target.Exists() ? Point : moved.Position;
        }

        public Vector3 Point => _target.Exists() ? _last = _modifier?.Invoke(_target) ?? _target.Position : _last;
    }
}
