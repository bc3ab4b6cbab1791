using Engine.Desktop.Gpu;

namespace Engine.Desktop.Passes;

/// <summary>The images that one picture passes through, for one size.</summary>
internal sealed class SceneImage
{
    private const int HALVES = 5;

    public SceneImage(int width, int height, float scale)
    {
        (Width, Height, Scale) = (width, height, scale);
        Scene = new RenderTarget(Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)), hasDepth: true);
        for (int i = 0; i < HALVES; i++)
            Halves[i] = new RenderTarget((width >> i) + 1, (height >> i) + 1);
    }

    public int Width { get; }

    public int Height { get; }

    public float Scale { get; }

    /// <summary>What the cameras drew, larger or smaller than the picture.</summary>
    public RenderTarget Scene { get; }

    /// <summary>For the bloom, each half as large as the one before.</summary>
    public RenderTarget[] Halves { get; } = new RenderTarget[HALVES];

    public bool Fits(int width, int height, float scale) => (width, height, scale) == (Width, Height, Scale);

    public void Free()
    {
        Scene.Free();
        foreach (var half in Halves)
            half.Free();
    }
}
