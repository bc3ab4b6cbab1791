namespace Engine.Audio;

/// <summary>Samples as a sound card takes them; two channels lie side by side.</summary>
public sealed record SoundData(short[] Samples, int Channels, int Rate)
{
    public double Length => (double)Samples.Length / Channels / Rate;
}
