using Engine.Audio;

namespace Engine.Tests.Audio;

public sealed class SoundFileTests
{
    /// <summary>Both contain a tone of 440 Hz that lasts .3 seconds. MP3 files add some silence.</summary>
    [Theory]
    [InlineData("tone.ogg", .3, .31)]
    [InlineData("tone.mp3", .3, .4)]
    public void Compressed_sounds_are_decoded(string name, double minLength, double maxLength)
    {
        var sound = SoundFile.Read(ReadFile(name));
        Assert.Equal((1, 22050), (sound.Channels, sound.Rate));
        Assert.InRange(sound.Length, minLength, maxLength);
        short[] tone = sound.Samples[2205..4410];
        int rises = tone.Zip(tone.Skip(1)).Count(static pair => pair.First < 0 && pair.Second >= 0);
        Assert.InRange(rises, 43, 45);
    }

    [Theory]
    [InlineData("tone.ogg")]
    [InlineData("tone.mp3")]
    public void A_damaged_file_is_read_or_refused(string name)
    {
        byte[] file = ReadFile(name);
        var random = new Random(5);
        for (int i = 0; i < 300; i++)
        {
            byte[] damaged = file[..random.Next(file.Length)];
            for (int change = 0; change < i % 4 && damaged.Length > 0; change++)
                damaged[random.Next(damaged.Length)] = (byte)random.Next(256);

            try
            {
                Assert.NotEmpty(SoundFile.Read(damaged).Samples);
            }
            catch (FormatException)
            {
            }
        }
    }

    private static byte[] ReadFile(string name) => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Audio", "files", name));
}
