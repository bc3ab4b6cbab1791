using System.Globalization;
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Testing;

namespace Engine.Tests.Drawing;

public sealed class SpriteRendererTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly WorldQuads _quads = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Borders of 20 canvas units are .2 world units wide.</summary>
    [Theory]
    [InlineData(4, "-2 -1.8 1.8 2")]
    [InlineData(.2f, "-0.1 0 0.1")]
    [InlineData(0, "")]
    public void A_sliced_bar_keeps_its_ends(float width, string edges)
    {
        var bar = new Sprite("bar", new Texture(60, 60), new Rect(0, 0, 60, 60), border: new Vector4(20, 0, 20, 0));
        Write(new SpriteRenderer { Image = bar, IsSliced = true, Size = new Vector2(width, .5f) });
        var positions = _quads.AlphaBlended.Vertices.ToArray().Select(static vertex => Math.Round(vertex.Position.X, 4)).Distinct().Order();
        Assert.Equal(edges, string.Join(' ', positions.Select(static x => x.ToString(CultureInfo.InvariantCulture))));
    }

    [Fact]
    public void A_bar_grows_from_its_pivot()
    {
        var bar = new SpriteRenderer { Image = CreateSprite(), Pivot = new Vector2(0, .5f), Size = new Vector2(3, 1) };
        Write(bar);
        Assert.Equal((new Vector3(0, .5f, 0), new Vector3(3, -.5f, 0)), (_quads.AlphaBlended.Vertices[0].Position, _quads.AlphaBlended.Vertices[2].Position));
        Assert.Equal(new Vector3(1.5f, 0, 0), bar.Bounds.Center);
    }

    [Fact]
    public void A_gradient_gives_each_corner_its_colour()
    {
        var colors = new CornerColors(Color.FromRgb(0x0000FF), Color.FromRgb(0x00FF00), Color.FromRgb(0xFF0000), Color.White);
        Write(new SpriteRenderer { Image = CreateSprite(), Gradient = colors });
        Assert.Equal([0xFFFF0000u, 0xFF0000FF, 0xFFFFFFFF, 0xFF00FF00], _quads.AlphaBlended.Vertices.ToArray().Select(static vertex => vertex.Color));
    }

    [Fact]
    public void Masks_are_only_drawn_for_what_they_mask()
    {
        Write(new SpriteRenderer { Image = CreateSprite(), IsMask = true }, new SpriteRenderer { Image = CreateSprite() });
        Assert.Equal((1, 1, false), (_quads.Masks.Commands.Count, _quads.AlphaBlended.Commands.Count, _quads.HasMaskedEffects));

        Write(new SpriteRenderer { Image = CreateSprite(), IsAdditive = true, MaskInteraction = MaskInteraction.VisibleOutsideMask });
        Assert.True(_quads.HasMaskedEffects);
    }

    private static Sprite CreateSprite() => new("square", new Texture(4, 4), new Rect(0, 0, 4, 4));

    private void Write(params SpriteRenderer[] sprites)
    {
        _quads.Start(_game.Add(new Camera()));
        foreach (var sprite in sprites)
            _game.Add(sprite).Write(_quads);
    }
}
