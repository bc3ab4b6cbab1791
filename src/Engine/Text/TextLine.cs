namespace Engine.Text;

/// <summary>A line of a laid out text. Measures are in parts of the label's font size.</summary>
/// <param name="Width">Without blanks at its end.</param>
/// <param name="Baseline">Below the upper edge of the text.</param>
internal readonly record struct TextLine(int FirstGlyph, int GlyphCount, float Width, float Baseline);
