using Engine.Audio;
using Engine.Objects;
using Tesk.Core.GlobalManager;

namespace Entities.Audio;

/// <summary>Plays the short sounds of the game by their names.</summary>
public static class Sfx
{
    private static readonly Dictionary<string, string> Clips = new(StringComparer.OrdinalIgnoreCase)
    {
        ["SFX_ButtonClick"] = "button-click",
        ["SFX_TakeCard"] = "card-taken",
        ["SFX_TakeTower"] = "tower-taken",
        ["SFX_PlaceTower"] = "tower-placed",
        ["SFX_Upgrade1"] = "tower-merged",
        ["SFX_Upgrade2"] = "tower-perfected",
        ["SFX_DrawCard"] = "cards-drawn",
        ["SFX_ShipFlight"] = "ship-flight",
    };

    public static void Play(string name) => AGame.Service<EffectVoices>()?.Play(Clips.GetValueOrDefault(name, name));
}

/// <summary>A few sources that take turns, so that sounds may overlap.</summary>
public sealed class EffectVoices : AService<EffectVoices>
{
    private readonly List<SoundSource> _sources = [];

    public void Play(string clip, float volume = 1)
    {
        if (Sounds.FindClip(clip) is not { } sound)
        {
            Debug.LogWarning($"[{nameof(EffectVoices)}] There is no sound '{clip}'.");
            return;
        }

        var source = _sources.Find(static source => !source.IsPlaying);
        if (source is null)
            _sources.Add(source = new SceneObject("Voice", Object).Add(new SoundSource { Group = Sounds.Effects }));

        (source.Clip, source.Volume) = (sound, volume);
        source.Play();
    }
}
