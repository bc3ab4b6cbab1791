using Engine.Drawing;

namespace Engine.Text;

/// <summary>Letters in one style.</summary>
internal struct TextRun
{
    public int First;
    public int Count;
    public bool Bold;
    public bool Italic;
    public bool Underlined;
    public bool Struck;

    /// <summary>In parts of the label's font size.</summary>
    public float Size;

    /// <summary>Null for the label's own.</summary>
    public Color? Color;

    /// <summary>What the tag says about the link that the letters belong to.</summary>
    public string? Link;

    /// <summary>A picture in place of a letter.</summary>
    public Sprite? Icon;

    /// <summary>Whether a run with this style could follow without a break.</summary>
    public readonly bool LooksLike(in TextRun other) =>
        Bold == other.Bold && Italic == other.Italic && Underlined == other.Underlined && Struck == other.Struck
        && Size == other.Size && Color == other.Color && Link == other.Link && Icon is null && other.Icon is null;
}
