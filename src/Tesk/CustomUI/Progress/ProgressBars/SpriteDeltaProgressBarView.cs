using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Tesk.CustomUI.Progress.ProgressBars;

/// <summary>Resizes two sprites in the world. They should be sliced, and their pivots have to be at the left edge.</summary>
public sealed class SpriteDeltaProgressBarView : ABaseDeltaProgressBarView
{
    public SpriteRenderer? _MainFillRenderer;
    public SpriteRenderer? _DeltaFillRenderer;
    public float _MaxWidth = 1;

    private float _currentMainFill;
    private float _currentDeltaFill;

    public override void SetMainFill(float fill) => SetWidth(_MainFillRenderer, _currentMainFill = fill);

    public override float GetMainFill() => _currentMainFill;

    public override void SetMainFillColor(Color color) => SetColor(_MainFillRenderer, color);

    public override void SetDeltaFill(float fill) => SetWidth(_DeltaFillRenderer, _currentDeltaFill = fill);

    public override float GetDeltaFill() => _currentDeltaFill;

    public override void SetDeltaFillColor(Color color) => SetColor(_DeltaFillRenderer, color);

    private void SetWidth(SpriteRenderer? renderer, float fill)
    {
        if (renderer.Exists())
            renderer.Size = new Vector2(_MaxWidth * fill, renderer.Size.Y);
    }

    private static void SetColor(SpriteRenderer? renderer, Color color)
    {
        if (renderer.Exists())
            renderer.Color = color;
    }
}
