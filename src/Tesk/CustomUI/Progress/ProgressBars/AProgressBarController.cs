using Engine.Drawing;
using Engine.Objects;
using Tesk.DataStructures.MinMax;

namespace Tesk.CustomUI.Progress.ProgressBars;

/// <summary>A bar's value, and the value that it shows just now.</summary>
public abstract class AProgressBarController : Component
{
    private float _progress = 1;

    /// <summary>Raised when either value has changed.</summary>
    public event Action<AProgressBarController>? OnChangeEvent;

    /// <summary>Whether values stay within the range.</summary>
    public bool Constrain { get; set; } = true;

    public MinMaxPair Range { get; set; } = new(0, 1);

    public virtual float Progress
    {
        get => _progress;
        set
        {
            float old = _progress;
            SetProgress(value);
            ProgressChanged(value - old);
        }
    }

    public virtual float DisplayedProgress { get; set; }

    public abstract Color FIllColor { set; }

    protected virtual void SetProgress(float progress) => _progress = Limit(progress);

    /// <param name="delta">What was asked for less the old value, before the limits.</param>
    protected virtual void ProgressChanged(float delta) => RaiseChange();

    protected void RaiseChange() => OnChangeEvent?.Invoke(this);

    protected float Limit(float progress) => Constrain ? Range.Clamp(progress) : progress;
}
