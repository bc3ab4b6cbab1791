namespace Tesk.Audio;

/// <summary>The least that every player of sound can do: start, stop and tell its state.</summary>
public interface ISimplePlaybackControls
{
    PlaybackState PlaybackState { get; }

    bool IsInitialized { get; }

    void Play(PlaybackOptions? options = null);

    void Stop(PlaybackOptions? options = null);
}

/// <summary>A player of several songs: it also pauses and skips to the next or the previous one.</summary>
public interface IPlaybackControls : ISimplePlaybackControls
{
    void Pause(PlaybackOptions? options = null);

    void Resume(PlaybackOptions? options = null);

    void PlayPrevious(PlaybackOptions? options = null);

    void PlayNext(PlaybackOptions? options = null);
}
