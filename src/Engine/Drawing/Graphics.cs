using System.Numerics;

namespace Engine.Drawing;

/// <summary>What the game asks of the graphics card in the middle of a frame.</summary>
public interface IGraphicsDevice
{
    GraphicsFacts Facts { get; }

    /// <summary>Name and number of the step of quality in which it draws.</summary>
    string QualityLevel { get; }

    /// <summary>Draws what the camera and its overlays see into a texture, now.</summary>
    void Render(Camera camera, RenderTexture target);

    /// <summary>Draws a whole texture over another one.</summary>
    /// <param name="material">Its shader reads the source as "image"; null copies.</param>
    void Copy(Texture source, RenderTexture target, Material? material = null);

    /// <summary>Copies what the window showed last.</summary>
    void CopyScreen(RenderTexture target);

    /// <summary>Premultiplied R, G, B, A bytes, rows from the top.</summary>
    void Read(RenderTexture source, Span<byte> pixels);

    /// <summary>Frees what the card keeps for a texture.</summary>
    void Forget(Texture texture);
}

/// <summary>The way to the graphics card; without a window a plain stand-in.</summary>
public static class Graphics
{
    public static IGraphicsDevice Device { get; set; } = new HeadlessDevice();

    /// <summary>Pixels of the picture that the window shows.</summary>
    internal static Vector2 ScreenSize { get; set; } = new(540, 960);
}
