using Engine.Ui.Layout;

namespace Tesk.CustomUI;

/// <summary>A child's share of a radial layout, and the place that it got.</summary>
public sealed class RadialLayoutElement : LayoutElement
{
    public float ElementWeight
    {
        get;
        set
        {
            field = value;
            if (IsAttached)
                Object.Parent?.Find<EnhancedRadialLayout>()?.MarkChanged();
        }
    } = 1;

    /// <summary>In degrees.</summary>
    public float CurrentArc { get; set; }

    /// <summary>Degrees from the top, against the clock.</summary>
    public float CurrentAngle { get; set; }
}
