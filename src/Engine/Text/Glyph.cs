using System.Numerics;

namespace Engine.Text;

/// <summary>A shaped glyph. Measures are in parts of the label's font size.</summary>
/// <param name="Letter">The letter that it shows, counted without tags.</param>
/// <param name="Run">The style that it has.</param>
internal readonly record struct Glyph(ushort Id, int Letter, int Run, float Advance, float OffsetX, float OffsetY);

/// <summary>What makes the image of a glyph differ from others of its font. Lengths are in quarters of a pixel.</summary>
/// <param name="Phase">By how many quarters of a pixel the glyph stands right of a whole one.</param>
internal readonly record struct GlyphKey(ushort Id, int Size, int Outline, int Phase, bool Bold, bool Italic);

/// <summary>The picture of a glyph.</summary>
/// <param name="Uv">Left, top, right and bottom edge in the atlas, 0 to 1.</param>
/// <param name="Left">Pixels from the pen.</param>
/// <param name="Bottom">Pixels from the baseline, upwards.</param>
internal readonly record struct GlyphImage(Vector4 Uv, int Left, int Bottom, int Width, int Height);
