using Engine.Objects;

namespace Tesk.CustomUI.Progress.ProgressBars;

/// <summary>Moves what it shows towards its value.</summary>
public class AnimatedProgressBarController : BasicProgressBarController
{
    public override float DisplayedProgress
    {
        get;
        set
        {
            field = value;
            _ProgressBarDisplay.OrNull()?.SetFill(value);
            RaiseChange();
        }
    }

    /// <summary>Shows a value at once.</summary>
    public virtual void JumpToProgress(float progress)
    {
        EndAnimation();
        SetProgress(progress);
        DisplayedProgress = Progress;
    }

    protected override void OnCreate() => JumpToProgress(Progress);

    protected override void ProgressChanged(float delta)
    {
        EndAnimation();
        if (DisplayedProgress != Progress)
            StartAnimation();

        RaiseChange();
    }
}
