using Engine.Animation;
using Engine.Tweening;
using Tesk.Utils.Animation;

namespace Tesk.TweenAnimations;

/// <summary>Whether a tween follows a ready ease or a curve from the data.</summary>
public enum EaseType
{
    Ease = 0,
    Curve = 1,
}

/// <summary>How a tween speeds up and slows down, as data: a ready ease with its settings, or a curve.</summary>
public sealed class EaseBundle
{
    public EaseType _EaseType;
    public Ease _Ease = Ease.Linear;
    public AnimationCurve? _Curve;

    /// <summary>Elastic eases.</summary>
    public float _Amplitude = Easing.DEFAULT_OVERSHOOT;

    /// <summary>Elastic eases.</summary>
    public float _Period;

    /// <summary>Back eases.</summary>
    public float _Overshoot = Easing.DEFAULT_OVERSHOOT;

    /// <summary>Flashes; an even number ends on the start value.</summary>
    public int _Count = 1;

    /// <summary>-1 to 1: whether flashes gain or lose strength.</summary>
    public float _Power;

    public EaseBundle()
    {
    }

    public EaseBundle(Ease ease)
    {
        _Ease = ease;
    }

    public EaseBundle(AnimationCurve curve)
    {
        _EaseType = EaseType.Curve;
        _Curve = curve;
    }

    public EaseType EaseType => _EaseType;

    public Ease EaseFunction => _Ease == Ease.Unset ? Ease.Linear : _Ease;

    public AnimationCurve? AnimationCurve => _Curve;

    public bool IsElasticEase => Is(Ease.InElastic, Ease.InOutElastic);

    public bool IsBackEase => Is(Ease.InBack, Ease.InOutBack);

    public bool IsFlashEase => Is(Ease.Flash, Ease.InOutFlash);

    /// <summary>Turns the ease into that of the way back.</summary>
    public void Invert()
    {
        if (_EaseType == EaseType.Curve)
            _Curve!.FlipXY();
        else
            _Ease = EaseFunction.GetInverse();
    }

    public T SetEase<T>(T tween) where T : Tween
    {
        return _EaseType switch
        {
            EaseType.Curve => tween.SetEase(_Curve!.Evaluate),
            EaseType.Ease when IsElasticEase => tween.SetEase(EaseFunction, _Amplitude, _Period),
            EaseType.Ease when IsBackEase => tween.SetEase(EaseFunction, _Overshoot),
            EaseType.Ease when IsFlashEase => tween.SetEase(EaseFunction, _Count, _Power),
            EaseType.Ease => tween.SetEase(EaseFunction),
            _ => throw new ArgumentOutOfRangeException(nameof(_EaseType), _EaseType, null),
        };
    }

    private bool Is(Ease first, Ease last) => _EaseType == EaseType.Ease && EaseFunction >= first && EaseFunction <= last;
}

/// <summary>Gives tweens an ease from the data, and one call for all the ways in which they end.</summary>
public static class TweenExtensions
{
    public static T SetEase<T>(this T tween, EaseBundle bundle) where T : Tween => bundle.SetEase(tween);

    /// <summary>Calls back when the tween completes or is killed.</summary>
    /// <param name="preventRetrigger">A tween that completes is killed as well; this counts both as one end.</param>
    public static T OnEnded<T>(this T tween, Action action, bool preventRetrigger = true) where T : Tween
    {
        bool hasEnded = false;
        tween.Completed += End;
        tween.Killed += End;
        return tween;

        void End()
        {
            if (hasEnded && preventRetrigger)
                return;

            hasEnded = true;
            action();
        }
    }
}

/// <summary>Delay, duration and ease of a tween as data.</summary>
public sealed class TweenParams
{
    public float _Delay;
    public float _Duration = 1;
    public EaseBundle _Ease = new();

    public float Delay => _Delay;

    public float Duration => _Duration;

    public EaseBundle Ease => _Ease;

    public bool IsDurationZero => _Duration <= 1e-6f;

    public Tween To(Func<float> getter, Action<float> setter, float endValue) =>
        Tweens.To(getter, setter, endValue, _Duration).SetDelay(_Delay).SetEase(_Ease);
}
