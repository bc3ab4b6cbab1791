namespace Engine.Ui;

/// <summary>Width or height: elements are measured along one of them at a time.</summary>
public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>What an element wants along one axis, in canvas units. Negative numbers say nothing.</summary>
/// <param name="Min">It never gets less.</param>
/// <param name="Preferred">It gets this when there is room.</param>
/// <param name="Flexible">Its share of what is left over.</param>
public readonly record struct Extent(float Min, float Preferred, float Flexible = 0)
{
    public static readonly Extent Unknown = new(-1, -1, -1);
}

/// <summary>
/// A component that knows how large its element should be, such as a text. Elements without one keep the size they have.
/// </summary>
public interface ILayoutElement
{
    /// <summary>Where several components of an object answer, the highest one decides, number by number.</summary>
    int LayoutPriority => 0;

    /// <summary>The width is asked first; when the height is asked, the width is final.</summary>
    Extent Measure(Axis axis);
}
