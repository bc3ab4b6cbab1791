using System.Numerics;
using Engine.Objects;
using Engine.Tweening;
using Tesk.Core.ExtensionMethods;
using Tesk.DataStructures.MinMax;
using Tesk.View;

namespace Tesk.CurrencySystem.View;

/// <summary>Lets the number of the display on its object count to each new amount.</summary>
public sealed class CurrencyDisplayFillAnimation : AViewBehaviour
{
    public float _Duration = 2;
    public float _Delay;
    public Ease _Ease = Ease.InOutSine;

    /// <summary>Counts from zero when the display is seen for the first time.</summary>
    public bool _AnimateOnFirstShow = true;

    private Tween? _count;
    private CurrencyDisplay? _display;
    private bool _hasAnimated;

    public void AnimateFromZero()
    {
        if (Find<CurrencyDisplay>() is { } display)
            Count(display, 0, display.CurrentAmount);
    }

    protected override void OnShow()
    {
        base.OnShow();
        _display = Find<CurrencyDisplay>();
        _display?.OnCurrencyAmountChange += Count;
        if (_AnimateOnFirstShow && !_hasAnimated)
            AnimateFromZero();
    }

    protected override void OnHide()
    {
        base.OnHide();
        _display?.OnCurrencyAmountChange -= Count;
        _count?.Kill(complete: true);
    }

    private void Count(ICurrencyAmount previous, ICurrencyAmount next)
    {
        // The same amount again does not end the count that leads to it.
        if (previous.CurrencyDefinition != next.CurrencyDefinition || previous.CompareTo(next) != 0)
            Count(_display!, previous.GetValue<double>(), next);
    }

    private void Count(CurrencyDisplay display, double from, ICurrencyAmount to)
    {
        _hasAnimated = true;
        _count?.Kill();
        double shown = from;
        Show(from);
        _count = Tweens.To(() => shown, Show, to.GetValue<double>(), _Duration)
            .SetDelay(_Delay).SetEase(_Ease).SetUnscaled().SetTarget(this);

        void Show(double value)
        {
            shown = value;
            display.SetValueText(display.FormatValue(to.CopyWithValue(value)));
        }
    }
}

/// <summary>Shakes a balance at each change. The controller stands on the same object.</summary>
public sealed class CurrencyDisplayPunch : Component
{
    public Transform AnimatedTransform = null!;
    public float PunchRotationDuration = .3f;

    /// <summary>Degrees.</summary>
    public float PunchRotationAngle = 3;
    public float PunchPositionDuration = .2f;

    /// <summary>World units of the canvas.</summary>
    public float PunchPositionStrength = .1f;

    /// <summary>Degrees from straight up; negative is to the left.</summary>
    public MinMaxPair PunchPositionAngle = new(-45, -10);

    private readonly List<Tween> _shake = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        Find<ACurrencyController>()?.OnCurrencyChange += Shake;
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Stop();
    }

    protected override void OnDispose()
    {
        Find<ACurrencyController>()?.OnCurrencyChange -= Shake;
        base.OnDispose();
    }

    private void Shake(ACurrencyController controller, ICurrencyAmount change)
    {
        Stop();
        float angle = float.DegreesToRadians(PunchPositionAngle.RandomValue);
        var direction = new Vector3(MathF.Sin(angle), MathF.Cos(angle), 0) * PunchPositionStrength;
        _shake.Add(AnimatedTransform.TweenBlendablePunchPosition(direction, PunchPositionDuration));

        float turned = 0;
        _shake.Add(Tweens.Punch(
            () => Vector3.Zero, Turn, new Vector3(float.DegreesToRadians(PunchRotationAngle)), PunchRotationDuration));

        void Turn(Vector3 next)
        {
            AnimatedTransform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, next.X - turned);
            turned = next.X;
        }
    }

    /// <summary>At its end a punch leaves everything in its place.</summary>
    private void Stop()
    {
        _shake.ForEach(tween => tween.Kill(complete: true));
        _shake.Clear();
    }
}
