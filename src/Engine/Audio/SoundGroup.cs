using Engine.Objects;
using Newtonsoft.Json;

namespace Engine.Audio;

/// <summary>Sounds that share a volume.</summary>
[JsonConverter(typeof(Converter))]
public sealed class SoundGroup : IShared
{
    /// <summary>Below this nothing is heard.</summary>
    private const float SILENCE = -80;

    internal SoundGroup(string name, string volumeName)
    {
        Name = name;
        VolumeName = volumeName;
    }

    public string Name { get; }

    /// <summary>The name under which <see cref="Sounds.SetVolume"/> knows the volume.</summary>
    public string VolumeName { get; }

    /// <summary>0 leaves the sounds as they are; far below is silence.</summary>
    public float Decibels { get; set; }

    /// <summary>What the samples are multiplied by.</summary>
    public float Gain => Decibels <= SILENCE ? 0 : MathF.Pow(10, Decibels / 20);

    private sealed class Converter : ASharedConverter<SoundGroup>
    {
        protected override SoundGroup? Find(string name) => Sounds.Groups.FirstOrDefault(group => group.Name == name);
    }
}
