namespace Tesk.Audio.Groups;

/// <summary>
/// The way to a library of sound groups that the game is built without: nothing is heard. What the game really plays goes
/// through <see cref="SoundEffectPlayer"/>.
/// </summary>
internal static class SoundGroups
{
    public static void Play(in SoundPreset preset, float delay = 0)
    {
    }
}
