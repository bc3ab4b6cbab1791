using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Writes textures as PNG files.</summary>
public static class PictureFile
{
    /// <exception cref="IOException">The file cannot be written.</exception>
    public static void Save(Texture picture, string path)
    {
        var form = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var image = SKImage.FromPixelCopy(form, picture.Pixels);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        png.SaveTo(file);
    }

    /// <summary>Saves what the window showed last.</summary>
    public static void SaveScreen(string path)
    {
        var copy = RenderTexture.Take((int)Input.Screen.Width, (int)Input.Screen.Height);
        Graphics.Device.CopyScreen(copy);
        Save(copy.Read(), path);
        copy.Release();
    }
}
