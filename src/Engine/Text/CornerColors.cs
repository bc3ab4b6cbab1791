using Engine.Drawing;

namespace Engine.Text;

/// <summary>Colours that run across a text: from the height of its capitals to the baseline, and from its left to its right edge.</summary>
public readonly record struct CornerColors(Color TopLeft, Color TopRight, Color BottomLeft, Color BottomRight)
{
    public CornerColors(Color top, Color bottom) : this(top, top, bottom, bottom)
    {
    }

    /// <summary>Places outside of 0 to 1 carry the change on.</summary>
    /// <param name="right">0 at the left edge.</param>
    /// <param name="up">0 at the baseline.</param>
    public Color At(float right, float up) =>
        Color.Lerp(Color.Lerp(BottomLeft, BottomRight, right), Color.Lerp(TopLeft, TopRight, right), up);
}
