using System.Numerics;
using Engine.Drawing;

namespace Engine.Ui;

/// <summary>A whole texture on a canvas, such as a rendered picture.</summary>
public sealed class RawImage : Graphic
{
    private Texture? _source;
    private Rect _part = new(0, 0, 1, 1);

    public Texture? Source
    {
        get => _source;
        set => Set(ref _source, value);
    }

    /// <summary>What is shown of it, 0 to 1 from the lower left; more repeats a texture that repeats.</summary>
    public Rect Part
    {
        get => _part;
        set => Set(ref _part, value);
    }

    public override Texture? Texture => Source;

    protected override void Fill(QuadList quads)
    {
        var rect = Rectangle.Rect;
        quads.Add(rect.Min, rect.Max, new Vector2(Part.X, 1 - Part.Y), new Vector2(Part.Right, 1 - Part.Top), Color.ToPremultiplied());
    }
}
