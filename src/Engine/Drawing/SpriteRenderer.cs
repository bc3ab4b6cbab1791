using System.Numerics;

namespace Engine.Drawing;

/// <summary>A flat picture in the world, in the plane of its object's right and up.</summary>
public sealed class SpriteRenderer : AEffect
{
    private Vector2? _size;

    public Color Color { get; set; } = Color.White;

    /// <summary>Turns to the viewer, whatever its object's rotation.</summary>
    public bool FacesViewer { get; set; }

    /// <summary>In world units before the object's scale; without one set, a picture of 100 canvas units is 1 wide.</summary>
    public Vector2 Size
    {
        get => _size ?? (Image is { } image ? image.Size / 100 : Vector2.One);
        set => _size = value;
    }

    public override Bounds Bounds => new Bounds(Vector3.Zero, new Vector3(Size, 0)).Transform(Transform.LocalToWorld);

    protected internal override void Write(WorldQuads quads)
    {
        if (Image is not { } image)
            return;

        var scale = Transform.WorldScale;
        var right = (FacesViewer ? quads.Right : Transform.Right) * (Size.X * scale.X / 2);
        var up = (FacesViewer ? quads.Up : Transform.Up) * (Size.Y * scale.Y / 2);
        var fromPivot = Vector2.One - image.Pivot * 2;
        quads.Quad(this, Transform.Position + right * fromPivot.X + up * fromPivot.Y, right, up, Color);
    }
}
