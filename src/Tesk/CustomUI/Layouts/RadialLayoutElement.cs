using Engine.Ui.Layout;

namespace Tesk.CustomUI;

/// <summary>A child's share of a radial layout, and the place that it got.</summary>
public sealed class RadialLayoutElement : LayoutElement
{
    private float _elementWeight = 1;

    public float ElementWeight
    {
        get => _elementWeight;
        set
        {
            _elementWeight = value;
            if (IsAttached)
                Object.Parent?.Find<EnhancedRadialLayout>()?.MarkChanged();
        }
    }

    /// <summary>In degrees.</summary>
    public float CurrentArc { get; set; }

    /// <summary>Degrees from the top, against the clock.</summary>
    public float CurrentAngle { get; set; }
}
