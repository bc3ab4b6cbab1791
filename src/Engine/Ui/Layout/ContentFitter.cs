using Engine.Objects;

namespace Engine.Ui.Layout;

/// <summary>Gives its element the size that its text or layout group wants.</summary>
public sealed class ContentFitter : Component
{
    private bool _fitsWidth = true;
    private bool _fitsHeight = true;

    public bool FitsWidth
    {
        get => _fitsWidth;
        set
        {
            _fitsWidth = value;
            MarkChanged();
        }
    }

    public bool FitsHeight
    {
        get => _fitsHeight;
        set
        {
            _fitsHeight = value;
            MarkChanged();
        }
    }

    protected override void OnActivate()
    {
        Object.Rectangle.Fitter = this;
        MarkChanged();
    }

    protected override void OnDeactivate()
    {
        if (Object.Rectangle.Fitter == this)
            Object.Rectangle.Fitter = null;
    }

    internal void Fit(Axis axis)
    {
        if (!(axis == Axis.Horizontal ? FitsWidth : FitsHeight))
            return;

        var rectangle = Object.Rectangle;
        var size = rectangle.Size;
        if (axis == Axis.Horizontal)
            size.X = rectangle.Measure(axis).Preferred;
        else
            size.Y = rectangle.Measure(axis).Preferred;

        rectangle.Size = size;
    }

    private void MarkChanged()
    {
        if (IsActiveAndEnabled)
            Canvases.Current.Layouts.Mark(Object.Rectangle);
    }
}
