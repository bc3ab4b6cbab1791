using NLayer;
using NVorbis;

namespace Engine.Audio;

/// <summary>Reads WAV, OGG and MP3 files. Their first bytes decide, not their names.</summary>
public static class SoundFile
{
    private const int MAX_SECONDS = 10 * 60;

    /// <summary>Reads the first ten minutes: a small file can contain hours of silence.</summary>
    /// <exception cref="FormatException">The file is damaged or has another format.</exception>
    public static SoundData Read(byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8))
            return WaveFile.Read(file);

        try
        {
            using var stream = new MemoryStream(file);
            return file.AsSpan().StartsWith("OggS"u8) ? ReadOgg(stream) : ReadMp3(stream);
        }
        catch (Exception exception) when (exception is not FormatException)
        {
            // The decoders throw exceptions of all kinds at damaged files.
            throw new FormatException("The sound can't be decoded.", exception);
        }
    }

    private static SoundData ReadOgg(Stream stream)
    {
        using var reader = new VorbisReader(stream);
        return Read(reader.ReadSamples, reader.Channels, reader.SampleRate);
    }

    private static SoundData ReadMp3(Stream stream)
    {
        using var reader = new MpegFile(stream);
        return Read(reader.ReadSamples, reader.Channels, reader.SampleRate);
    }

    private static SoundData Read(Func<float[], int, int, int> readSamples, int channels, int rate)
    {
        if (channels is not (1 or 2) || rate is < 4000 or > 192_000)
            throw new FormatException($"Sounds with {channels} channels at {rate} Hz can't be read.");

        var samples = new List<short>();
        float[] buffer = new float[rate * channels];
        for (int second = 0; second < MAX_SECONDS && readSamples(buffer, 0, buffer.Length) is var count and > 0; second++)
            samples.AddRange(buffer.Take(count).Select(static sample => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue)));

        return samples.Count > 0 ? new SoundData([.. samples], channels, rate) : throw new FormatException("The file has no samples.");
    }
}
