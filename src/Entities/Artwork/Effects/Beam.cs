using System.Numerics;
using Engine.Drawing;

namespace Entities.Artwork.Effects;

/// <summary>Three lines of light in each other, from deep and wide to white and thin, with a star where they hit.</summary>
public sealed class Beam : AEffect
{
    private static readonly Color Innermost = Color.Of(0xFFF0FF, .95f);

    private readonly Sprite _star = Art.Sprite("effects/star");

    public Beam()
    {
        Image = Art.Sprite("effects/soft-disc");
        AddsLight = true;
        Glow = .35f;
    }

    /// <summary>In the world; it starts at its object.</summary>
    public Vector3 End { get; set; }

    public Color Color { get; set; } = Color.Of(0xC860FF);

    public Color DeepColor { get; set; } = Color.Of(0x7A20FF);

    /// <summary>0 to 1: a beam gets thinner as it ends.</summary>
    public float Strength { get; set; }

    protected override void Write(WorldQuads quads)
    {
        if (Strength <= 0)
            return;

        var start = Transform.Position;
        quads.Line(this, start, End, .15f * Strength, DeepColor.WithAlpha(.55f));
        quads.Line(this, start, End, .055f * Strength, Color.WithAlpha(.95f));
        quads.Line(this, start, End, .018f * Strength, Innermost);
        quads.Facing(this, End, .5f, DeepColor.WithAlpha(.6f * Strength));
        quads.Facing(this, End, .5f, Color.Lerp(Color, Color.White, .4f).WithAlpha(.7f * Strength), turn: .4f, _star);
    }
}
