namespace Engine.Ui;

public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>What an element wants along one axis, in canvas units.</summary>
/// <param name="Min">It never gets less.</param>
/// <param name="Preferred">It gets this when there is room.</param>
/// <param name="Flexible">Its share of what is left over.</param>
public readonly record struct Extent(float Min = 0, float Preferred = 0, float Flexible = 0);

/// <summary>A component that knows how large its element should be.</summary>
public interface ILayoutElement
{
    /// <summary>The width is asked first; when the height is asked, the width is final.</summary>
    Extent Measure(Axis axis);
}
