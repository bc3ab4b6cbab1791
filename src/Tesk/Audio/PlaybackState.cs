namespace Tesk.Audio;

public enum PlaybackState
{
    Stopped = 0,
    Paused = 1,

    /// <summary>It fades out towards a stop or a pause.</summary>
    Pausing = 2,

    Playing = 3,
}
