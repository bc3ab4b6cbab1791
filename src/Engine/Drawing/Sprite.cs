using System.Numerics;
using Engine.Objects;
using Newtonsoft.Json;

namespace Engine.Drawing;

/// <summary>A part of a texture to draw as one image.</summary>
/// <param name="area">Pixels from the upper left of the texture.</param>
/// <param name="border">Left, bottom, right and top parts, in canvas units, that keep their size when the image is drawn in nine parts.</param>
/// <param name="pixelsPerUnit">Pixels of the texture in one canvas unit.</param>
[JsonConverter(typeof(Converter))]
public class Sprite(string name, Texture texture, Rect area, Vector4 border = default, float pixelsPerUnit = 1) : IShared
{
    private Texture _texture = texture;
    private Rect _area = area;

    public string Name => name;

    public Texture Texture
    {
        get
        {
            Prepare();
            return _texture;
        }
    }

    /// <summary>Pixels from the upper left of the texture. The place changes when the atlas is made again; see <see cref="Atlas.Version"/>.</summary>
    public Rect Area
    {
        get
        {
            Prepare();
            return _area;
        }
    }

    /// <summary>Left, bottom, right and top parts, in canvas units, that keep their size when the image is drawn in nine parts.</summary>
    public Vector4 Border => border;

    /// <summary>Size in canvas units; stays the same at every scale of the window.</summary>
    public Vector2 Size { get; } = area.Size / pixelsPerUnit;

    public Vector2 Pivot { get; init; } = new(.5f, .5f);

    /// <summary>Texture places, 0 to 1 from the upper left: the area's left, top, right and bottom edge.</summary>
    public Vector4 Uv => new(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Right / Texture.Width, Area.Top / Texture.Height);

    /// <summary>The same picture for a width in pixels on the screen. Pictures from vector files are drawn anew for it, others are this one.</summary>
    public virtual Sprite ForWidth(float pixels) => this;

    private protected void MoveTo(Texture texture, Rect area)
    {
        _texture = texture;
        _area = area;
    }

    /// <summary>Called before anybody looks at the pixels.</summary>
    private protected virtual void Prepare()
    {
    }

    /// <summary>Data files name pictures as <see cref="Art.Sprite"/> does.</summary>
    private sealed class Converter : ASharedConverter<Sprite>
    {
        protected override Sprite? Find(string name) => Art.Has(name) ? Art.Sprite(name) : null;
    }
}
