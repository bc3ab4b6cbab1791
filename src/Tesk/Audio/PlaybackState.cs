namespace Tesk.Audio;

/// <summary>Whether a sound is heard; while it fades out it counts as neither playing nor stopped.</summary>
public enum PlaybackState
{
    Stopped = 0,
    Paused = 1,

    /// <summary>It fades out towards a stop or a pause.</summary>
    Pausing = 2,

    Playing = 3,
}
