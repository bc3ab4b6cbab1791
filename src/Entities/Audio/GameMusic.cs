using Engine.Audio;
using Engine.Objects;
using Engine.Tweening;
using Tesk.Core.GlobalManager;

namespace Entities.Audio;

/// <summary>One piece of music at a time; a new one fades in while the old one fades out.</summary>
public sealed class GameMusic : AService<GameMusic>
{
    private const string MENU = "mus_menu";
    private const float FADE_SECONDS = 1;

    private SoundSource? _current;
    private string? _name;

    public static void Play(string name) => AGame.Service<GameMusic>()?.Switch(name);

    public static void PlayDefault() => Play(MENU);

    private void Switch(string name)
    {
        if (_name == name || Sounds.FindClip(name) is not { } clip)
            return;

        _name = name;
        if (_current is { } old)
            Fade(old, 0).OnComplete(old.Object.Destroy);

        _current = new SceneObject(name, Object).Add(new SoundSource { Group = Sounds.Music, Clip = clip, Loop = true, Volume = 0 });
        _current.Play();
        Fade(_current, 1);
    }

    private static Tween Fade(SoundSource source, float volume)
    {
        Tweens.Kill(source);
        return Tweens.To(() => source.Volume, value => source.Volume = value, volume, FADE_SECONDS).SetUnscaled().SetTarget(source);
    }
}
