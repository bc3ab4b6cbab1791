using System.Numerics;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Input;

/// <summary>Notices presses that may have been meant for what was there a moment ago.</summary>
internal sealed class PressHistory
{
    private const double MAX_SECONDS = .5;

    /// <summary>In inches, as nobody hits exactly the same point twice.</summary>
    private const float MAX_DISTANCE = .3f;

    /// <summary>Doesn't keep a closed window in memory.</summary>
    private readonly WeakReference<SceneObject?> _target = new(null);
    private Press _last = Press.None;

    /// <summary>The last press on something else than the current target.</summary>
    private Press _other = Press.None;

    /// <param name="target">What a click here would press, or null.</param>
    /// <returns>Whether the player has pressed something else in the same place just before.</returns>
    public bool Add(Vector2 position, SceneObject? target)
    {
        _target.TryGetTarget(out var lastTarget);
        if (target != lastTarget)
            _other = _last;

        _target.SetTarget(target);
        _last = new Press(position, Time.UnscaledNow);
        return _last.Time - _other.Time <= MAX_SECONDS && Vector2.Distance(position, _other.Position) <= MAX_DISTANCE * Screen.Dpi;
    }

    private readonly record struct Press(Vector2 Position, double Time)
    {
        public static readonly Press None = new(default, double.NegativeInfinity);
    }
}
