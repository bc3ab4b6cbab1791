namespace Entities.Audio;

/// <summary>The two kinds of sound whose volume the player sets by itself.</summary>
public enum VolumeType
{
    Music = 0,
    Effects = 1,
}
