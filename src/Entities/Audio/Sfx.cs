using Tesk.Core.GlobalManager;

namespace Entities.Audio;

/// <summary>The short way to a sound effect. A game without the sound service is silent.</summary>
public static class Sfx
{
    public static void Play(string name) => AGame.Service<SoundManager>()?.SoundEffectPlayer.PlaySound(name);
}
