using Engine.Objects;

namespace Engine.Ui.Layout;

/// <summary>Says by hand how large its element should be. Numbers below zero leave the matter to the other components.</summary>
public class LayoutElement : Component, ILayoutElement
{
    private float _minWidth = -1;
    private float _minHeight = -1;
    private float _preferredWidth = -1;
    private float _preferredHeight = -1;
    private float _flexibleWidth = -1;
    private float _flexibleHeight = -1;
    private bool _ignoresLayout;
    private int _layoutPriority = 1;

    /// <summary>The component with the highest one decides.</summary>
    public int LayoutPriority { get => _layoutPriority; set => Set(ref _layoutPriority, value); }

    public float MinWidth { get => _minWidth; set => Set(ref _minWidth, value); }

    public float MinHeight { get => _minHeight; set => Set(ref _minHeight, value); }

    public float PreferredWidth { get => _preferredWidth; set => Set(ref _preferredWidth, value); }

    public float PreferredHeight { get => _preferredHeight; set => Set(ref _preferredHeight, value); }

    /// <summary>The share of the room that is left over.</summary>
    public float FlexibleWidth { get => _flexibleWidth; set => Set(ref _flexibleWidth, value); }

    public float FlexibleHeight { get => _flexibleHeight; set => Set(ref _flexibleHeight, value); }

    /// <summary>Leaves the element where it is; its group passes it over.</summary>
    public bool IgnoresLayout { get => _ignoresLayout; set => Set(ref _ignoresLayout, value); }

    public Extent Measure(Axis axis) => axis == Axis.Horizontal
        ? new Extent(MinWidth, PreferredWidth, FlexibleWidth)
        : new Extent(MinHeight, PreferredHeight, FlexibleHeight);

    protected override void OnActivate() => Canvases.Current.MeasureChanged(Object.Rectangle);

    protected override void OnDeactivate() => Canvases.Current.MeasureChanged(Object.Rectangle);

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        if (IsActiveAndEnabled)
            Canvases.Current.MeasureChanged(Object.Rectangle);
    }
}
