namespace Tesk.Audio;

public interface ISimplePlaybackControls
{
    PlaybackState PlaybackState { get; }

    bool IsInitialized { get; }

    void Play(PlaybackOptions? options = null);

    void Stop(PlaybackOptions? options = null);
}

public interface IPlaybackControls : ISimplePlaybackControls
{
    void Pause(PlaybackOptions? options = null);

    void Resume(PlaybackOptions? options = null);

    void PlayPrevious(PlaybackOptions? options = null);

    void PlayNext(PlaybackOptions? options = null);
}
