using Engine.Drawing;

namespace Entities.Artwork.Effects;

/// <summary>A thin line along z with a growing light at its start, so that players see where a laser is about to strike.</summary>
public sealed class AimLine : AEffect
{
    private const float LENGTH = 9;

    public AimLine()
    {
        Image = Art.Sprite("effects/soft-disc");
        IsAdditive = true;
    }

    public required Color Color { get; init; }

    /// <summary>0 to 1, where the laser fires.</summary>
    public float Strength { get; set; }

    protected override void Write(WorldQuads quads)
    {
        if (Strength <= 0)
            return;

        var start = Transform.Position;
        var side = quads.GetSide(Transform.Forward, start) * .05f;
        quads.AddSegment(this, start, start + Transform.Forward * LENGTH, side, side, Color.WithAlpha(Strength), Color.WithAlpha(0));
        quads.AddBillboard(this, start, .2f + .5f * Strength, Color.WithAlpha(.8f * Strength));
    }
}
