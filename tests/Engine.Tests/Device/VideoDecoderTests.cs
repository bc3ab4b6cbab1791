using System.Diagnostics;
using Engine.Device;

namespace Engine.Tests.Device;

/// <summary>With the real ffmpeg, if this machine has it.</summary>
public sealed class VideoDecoderTests : IDisposable
{
    private const int SIZE = 16;

    private readonly string _folder = Directory.CreateTempSubdirectory("zorvane-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [DecoderFact]
    public void A_video_has_images_and_sound_and_starts_again_at_its_end()
    {
        string video = CreateVideo();
        Assert.Equal(1, VideoDecoder.ReadSound(video, default)!.Length, tolerance: .1);
        byte[] pixels = new byte[SIZE * SIZE * 4];
        using var images = VideoDecoder.OpenImages(video, SIZE, SIZE, default);
        Assert.True(images.TryReadImage(pixels, skippedCount: 2 * VideoDecoder.FRAME_RATE));

        // The video is twice as wide as it is high, so a quarter above and below it stays transparent.
        Assert.Equal([0, 0, 0, 0], pixels[..4]);
        var centre = pixels.AsSpan((SIZE / 2 * SIZE + SIZE / 2) * 4, 4);
        Assert.True(centre[0] > 200 && centre[1] < 50 && centre[3] == 255, "The centre isn't red.");
    }

    /// <summary>Otherwise, a download could show other files of the player, or call addresses.</summary>
    [DecoderFact]
    public void A_file_cannot_include_others()
    {
        string video = Path.GetFileName(CreateVideo());
        foreach (string playlist in new[] { $"ffconcat version 1.0\nfile {video}\n", $"#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\n{video}\n#EXT-X-ENDLIST\n" })
        {
            string file = Path.Combine(_folder, "playlist.mp4");
            File.WriteAllText(file, playlist);
            using var images = VideoDecoder.OpenImages(file, SIZE, SIZE, default);
            Assert.False(images.TryReadImage(new byte[SIZE * SIZE * 4]));
            Assert.Null(VideoDecoder.ReadSound(file, default));
        }
    }

    /// <summary>One red second with a tone.</summary>
    private string CreateVideo()
    {
        string file = Path.Combine(_folder, "red.mp4");
        using var encoder = Process.Start(
            VideoDecoder.Program!,
            ["-nostdin", "-v", "error", "-f", "lavfi", "-i", "color=red:size=64x32:duration=1", "-f", "lavfi", "-i", "sine=duration=1", "-c:v", "mpeg4", "-c:a", "aac", file]);
        encoder.WaitForExit();
        return file;
    }

    private sealed class DecoderFactAttribute : FactAttribute
    {
        public DecoderFactAttribute() => Skip = VideoDecoder.Program is null ? "ffmpeg isn't installed." : null;
    }
}
