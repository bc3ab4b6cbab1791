using Engine.Drawing;

namespace Engine.Tests.Drawing;

public sealed class ImageFileTests
{
    /// <summary>Such as a download that was cut off.</summary>
    [Fact]
    public void An_incomplete_image_is_refused()
    {
        var texture = new Texture(64, 64);
        new Random(1).NextBytes(texture.Pixels);
        string path = Path.GetTempFileName();
        ImageFile.Save(texture, path);
        byte[] file = File.ReadAllBytes(path);
        File.Delete(path);
        Assert.True(ImageFile.TryRead(file, out var read));
        Assert.Equal(64, read.Height);
        Assert.False(ImageFile.TryRead(file[..(file.Length / 2)], out _));
    }
}
