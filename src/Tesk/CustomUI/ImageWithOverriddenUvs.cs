using System.Numerics;
using Engine.Ui;

namespace Tesk.CustomUI;

/// <summary>Shows another part of its sprite, 0 to 1 from the upper left. The part can move while the image stands.</summary>
public sealed class ImageWithOverriddenUvs : Image
{
    private float _minU;
    private float _maxU = 1;
    private float _minV;
    private float _maxV = 1;

    public float MinU
    {
        get => _minU;
        set => Set(ref _minU, value);
    }

    public float MaxU
    {
        get => _maxU;
        set => Set(ref _maxU, value);
    }

    public float MinV
    {
        get => _minV;
        set => Set(ref _minV, value);
    }

    public float MaxV
    {
        get => _maxV;
        set => Set(ref _maxV, value);
    }

    public float TransformU(float u) => float.Lerp(MinU, MaxU, u);

    public float TransformV(float v) => float.Lerp(MinV, MaxV, v);

    protected override void Fill(QuadList quads)
    {
        base.Fill(quads);

        // The sprite is a part of a larger texture, and the places count within the sprite.
        var area = Picture.Uv;
        var (start, size) = (new Vector2(area.X, area.Y), new Vector2(area.Z - area.X, area.W - area.Y));
        foreach (ref var vertex in quads.Vertices)
        {
            var own = (vertex.Uv - start) / size;
            vertex.Uv = start + size * new Vector2(TransformU(own.X), TransformV(own.Y));
        }
    }
}
