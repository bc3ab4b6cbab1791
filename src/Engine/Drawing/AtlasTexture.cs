using Engine.Objects;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>The texture of an atlas. Images are drawn into it when its pixels are needed. Without a graphics card, that is hardly ever.</summary>
internal sealed class AtlasTexture(int width, int height) : Texture(width, height)
{
    private readonly Queue<(Rect Area, Action<SKCanvas> Draw)> _waiting = [];

    public override byte[] Pixels
    {
        get
        {
            byte[] pixels = base.Pixels;
            while (_waiting.TryDequeue(out var image))
                Draw(pixels, image.Area, image.Draw);

            return pixels;
        }
    }

    /// <param name="area">In pixels, from the upper left.</param>
    /// <param name="draw">Gets a canvas that covers exactly the area.</param>
    public void Draw(Rect area, Action<SKCanvas> draw)
    {
        _waiting.Enqueue((area, draw));
        MarkChanged((int)area.Y, (int)area.Top);
    }

    internal override void FreePixels()
    {
        _waiting.Clear();
        base.FreePixels();
    }

    private unsafe void Draw(byte[] pixels, Rect area, Action<SKCanvas> draw)
    {
        var format = new SKImageInfo((int)area.Width, (int)area.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        int rowBytes = Width * 4;
        fixed (byte* first = &pixels[(int)area.Y * rowBytes + (int)area.X * 4])
        {
            using var surface = SKSurface.Create(format, (nint)first, rowBytes);
            draw(surface.Canvas);
        }
    }
}
