using Engine.Objects;
using Engine.Tweening;

namespace Tesk.CustomUI.Progress.ProgressBars;

/// <summary>Moves what it shows towards its value.</summary>
public class AnimatedProgressBarController : BasicProgressBarController
{
    private float _displayedProgress;
    private Tween? _animation;

    /// <summary>In seconds.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Seconds before a change begins to show.</summary>
    public float Delay { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    public override float DisplayedProgress
    {
        get => _displayedProgress;
        set
        {
            _displayedProgress = value;
            _ProgressBarDisplay.OrNull()?.SetFill(value);
            RaiseChange();
        }
    }

    /// <summary>Shows a value at once.</summary>
    public virtual void JumpToProgress(float progress)
    {
        _animation?.Kill();
        SetProgress(progress);
        DisplayedProgress = Progress;
    }

    protected override void OnCreate() => JumpToProgress(Progress);

    protected override void ProgressChanged(float delta)
    {
        _animation?.Kill();
        if (DisplayedProgress != Progress)
        {
            _animation = Tweens.To(() => DisplayedProgress, value => DisplayedProgress = value, Progress, Duration)
                .SetEase(Ease).SetDelay(Delay).SetTarget(this);
        }

        RaiseChange();
    }
}
