using Engine.Objects;
using Newtonsoft.Json;

namespace Engine.Audio;

/// <summary>A sound that can be played: a name, a length and, once somebody needs to hear it, its samples.</summary>
[JsonConverter(typeof(Converter))]
public sealed class SoundClip : IShared
{
    private readonly Lazy<SoundData> _data;

    public SoundClip(string name, SoundData data)
    {
        Name = name;
        Length = data.Length;
        _data = new Lazy<SoundData>(data);
    }

    public SoundClip(string name, Score score)
    {
        Name = name;
        Length = score.Length;
        _data = new Lazy<SoundData>(() => Synthesizer.Render(score));
    }

    public string Name { get; }

    /// <summary>Seconds at ordinary pitch.</summary>
    public double Length { get; }

    /// <summary>Rendered at the first call, which takes a while for music: ask on a worker thread.</summary>
    public SoundData Data => _data.Value;

    /// <summary>Whether <see cref="Data"/> answers at once.</summary>
    public bool IsReady => _data.IsValueCreated;

    public override string ToString() => Name;

    private sealed class Converter : ASharedConverter<SoundClip>
    {
        protected override SoundClip? Find(string name) => Sounds.FindClip(name);
    }
}
