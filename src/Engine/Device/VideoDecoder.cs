using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Audio;

namespace Engine.Device;

/// <summary>
/// Decodes a video with the player's own ffmpeg, which not everyone has. It runs as a separate process that only works as fast as
/// its output is read, and that ends with the game even if that crashes. Starting it and reading take a while: use a worker thread.
/// </summary>
internal sealed class VideoDecoder : IDisposable
{
    public const int FRAME_RATE = 30;

    private const int MAX_PIXELS = 4096 * 2304;

    /// <summary>The rest of a longer video is silent.</summary>
    private const int MAX_SOUND_SECONDS = 300;

    /// <summary>Videos come from outside the game. Those of other formats could contain addresses or other files of the player.</summary>
    private static readonly string[] InputOptions =
    [
        "-nostdin", "-v", "quiet", "-protocol_whitelist", "file", "-format_whitelist", "mov,matroska", "-max_pixels", $"{MAX_PIXELS}", "-threads", "2",
    ];

    private readonly Process _process;
    private readonly CancellationTokenRegistration _registration;

    private VideoDecoder(string[] arguments, CancellationToken token)
    {
        _process = Process.Start(new ProcessStartInfo(Program!, arguments) { RedirectStandardOutput = true, CreateNoWindow = true })!;
        _registration = token.UnsafeRegister(static process => ((Process)process!).Kill(), _process);
    }

    /// <summary>Null if it isn't installed.</summary>
    public static string? Program { get; set; } = Machine.FindProgram("ffmpeg");

    private Stream Output => _process.StandardOutput.BaseStream;

    /// <summary>Returns the images of a video, which starts again when it ends.</summary>
    /// <param name="width">The size of the images in pixels. The video is centred in it.</param>
    /// <param name="token">Ends the process, and with it a read that is in progress.</param>
    /// <exception cref="Win32Exception">The program can't be started.</exception>
    public static VideoDecoder OpenImages(string file, int width, int height, CancellationToken token)
    {
        string filter = $"fps={FRAME_RATE},scale={width}:{height}:force_original_aspect_ratio=decrease,format=rgba,pad={width}:{height}:-1:-1:black@0";
        return new VideoDecoder(
            [.. InputOptions, "-stream_loop", "-1", "-i", "file:" + file, "-vf", filter, "-pix_fmt", "rgba", "-f", "rawvideo", "pipe:1"], token);
    }

    /// <summary>Returns null if the video is silent.</summary>
    /// <exception cref="Win32Exception">The program can't be started.</exception>
    public static SoundData? ReadSound(string file, CancellationToken token)
    {
        const int CHANNELS = 2;
        using var decoder = new VideoDecoder(
            [.. InputOptions, "-i", "file:" + file, "-t", $"{MAX_SOUND_SECONDS}", "-ac", $"{CHANNELS}", "-ar", $"{Mixer.RATE}", "-f", "s16le", "pipe:1"],
            token);
        using var bytes = new MemoryStream();
        decoder.Output.CopyTo(bytes);
        short[] samples = MemoryMarshal.Cast<byte, short>(bytes.GetBuffer().AsSpan(0, (int)bytes.Length)).ToArray();
        return samples.Length < CHANNELS ? null : new SoundData(samples, CHANNELS, Mixer.RATE);
    }

    /// <summary>Reads the next image.</summary>
    /// <param name="pixels">Receives R, G, B and A bytes, top row first.</param>
    /// <param name="skippedCount">How many images to leave out.</param>
    /// <returns>False if the video can't be decoded.</returns>
    public bool TryReadImage(byte[] pixels, int skippedCount = 0)
    {
        for (int i = 0; i <= skippedCount; i++)
        {
            if (Output.ReadAtLeast(pixels, pixels.Length, throwOnEndOfStream: false) < pixels.Length)
                return false;
        }

        return true;
    }

    public void Dispose()
    {
        _registration.Dispose();
        _process.Kill();
        _process.Dispose();
    }
}
