using Engine.Drawing;
using Engine.Objects;

namespace Tesk.CustomUI.Progress.ProgressBars;

/// <summary>Whether a bar gains or loses, which decides which of its two fillings moves.</summary>
public enum BarMode
{
    Increasing = 0,
    Decreasing = 1,
}

/// <summary>
/// A bar that shows its change: the gain as a second filling into which the main one grows, the loss as one that shrinks
/// to the main one.
/// </summary>
public abstract class ABaseDeltaProgressBarView : Component
{
    private BarMode _currentMode;

    public void Setup(float targetFill, float currentFill)
    {
        _currentMode = targetFill < currentFill ? BarMode.Decreasing : BarMode.Increasing;
        SetMainFill(Math.Min(targetFill, currentFill));
        SetDeltaFill(Math.Max(targetFill, currentFill));
    }

    /// <summary>Moves the filling that is on its way to the target.</summary>
    public void SetDeltaProgress(float fill)
    {
        if (_currentMode == BarMode.Increasing)
            SetMainFill(fill);
        else
            SetDeltaFill(fill);
    }

    public abstract void SetMainFill(float fill);

    public abstract float GetMainFill();

    public abstract void SetMainFillColor(Color color);

    public abstract void SetDeltaFill(float fill);

    public abstract float GetDeltaFill();

    public abstract void SetDeltaFillColor(Color color);
}
