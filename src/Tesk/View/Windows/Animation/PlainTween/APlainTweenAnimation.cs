using Engine.Animation;
using Engine.Assets;
using Engine.Objects;
using Engine.Tweening;
using Tesk.DataStructures.MinMax;

namespace Tesk.View.Windows.Animation.PlainTween;

/// <summary>Whether a piece of a window's way follows a curve from the data or a ready ease.</summary>
public enum EaseType
{
    Curve = 0,
    TweenEase = 1,
}

/// <summary>Takes one property of an object from a start to an end. Windows put their way in and out together from such pieces.</summary>
public abstract class APlainTweenAnimation : DataAsset
{
    /// <summary>When it starts and when it ends, in seconds.</summary>
    public MinMaxPair Duration = new(0, 1);

    /// <summary>Seconds that it waits longer when it is played backwards.</summary>
    public float ReverseDelay;

    /// <summary>Whether it also runs in a pause.</summary>
    public bool TimeScaleIndependent;

    public EaseType OpenEaseType;
    public AnimationCurve? OpenCurve;
    public Ease OpenEase = Ease.OutQuad;

    /// <summary>Puts the target to the start and makes the way from there.</summary>
    /// <returns>Null when the target has no such property.</returns>
    public virtual Tween? Animate(SceneObject target, float timeScale = 1)
    {
        SetToStartState(target);
        float seconds = Duration.Min <= 0 ? Duration.Max : Math.Max(0, Duration.Length);
        var tween = GetAnimationTween(target, seconds * timeScale)?.SetUnscaled(TimeScaleIndependent).SetDelay(Duration.Min * timeScale);
        return OpenEaseType == EaseType.Curve && OpenCurve is not null ? tween?.SetEase(OpenCurve.Evaluate) : tween?.SetEase(OpenEase);
    }

    public abstract void SetToStartState(SceneObject target);

    public abstract void SetToEndState(SceneObject target);

    protected abstract Tween? GetAnimationTween(SceneObject target, float seconds);
}

/// <summary>A piece that moves one value.</summary>
public abstract class APlainTweenAnimation<T> : APlainTweenAnimation where T : struct
{
    protected abstract T Start { get; }

    protected abstract T End { get; }

    public override void SetToStartState(SceneObject target) => Find(target)?.Set(Start);

    public override void SetToEndState(SceneObject target) => Find(target)?.Set(End);

    protected override Tween? GetAnimationTween(SceneObject target, float seconds) =>
        Find(target) is { } property ? Tweens.ToValue(property.Get, property.Set, End, seconds).SetTarget(target) : null;

    /// <returns>Null when the target has no such property.</returns>
    protected abstract Property? Find(SceneObject target);

    protected sealed record Property(Func<T> Get, Action<T> Set);
}
