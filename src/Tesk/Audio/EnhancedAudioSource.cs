using Engine.Audio;
using Engine.Frames;
using Engine.Objects;

namespace Tesk.Audio;

/// <summary>A sound source that knows whether it was stopped, was paused or has run out.</summary>
public sealed class EnhancedAudioSource : Component
{
    private const float END_OFFSET_SECONDS = .01f;

    public SoundSource? _source;

    private bool _isWatched;

    public SoundSource Source => _source ??= Object.FindOrAdd<SoundSource>();

    public PlaybackState PlaybackState { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => (float)(Source.Time / (ClipLength + float.Epsilon));

    private double ClipLength => Source.Clip?.Length ?? 0;

    public void Play()
    {
        PlaybackState = PlaybackState.Playing;
        Source.Play();
        _isWatched = true;
    }

    public void Stop()
    {
        PlaybackState = PlaybackState.Stopped;
        Source.Stop();
    }

    public void Pause()
    {
        PlaybackState = PlaybackState.Paused;
        Source.Pause();
    }

    public void Resume()
    {
        PlaybackState = PlaybackState.Playing;
        Source.Resume();
    }

    /// <summary>For whoever fades the source out.</summary>
    public void SetPausingState() => PlaybackState = PlaybackState.Pausing;

    public void Seek(float progress) => Source.Time = Math.Clamp(progress, 0, 1) * ClipLength;

    public void SeekTime(float seconds) => Source.Time = Math.Clamp(seconds, 0, ClipLength);

    /// <summary>A pause does not end the clip, and neither does the end of a round in a loop.</summary>
    public async Task WaitForEndOfClip(float endOffset, CancellationToken cancellationToken)
    {
        do
            await Wait.For(FramePoint.Late, cancellationToken);
        while (!HasRunOut(endOffset));
    }

    protected override void OnLateFrame()
    {
        if (!_isWatched || !HasRunOut(END_OFFSET_SECONDS))
            return;

        _isWatched = false;
        PlaybackState = PlaybackState.Stopped;
    }

    protected override void OnDeactivate() => PlaybackState = PlaybackState.Stopped;

    private bool HasRunOut(float endOffset)
    {
        if (PlaybackState is PlaybackState.Stopped || Source.Clip is null)
            return true;

        // A paused source does not play either, and a song that ends on its way into the pause is over only after it.
        if (PlaybackState is PlaybackState.Paused or PlaybackState.Pausing)
            return false;

        return !Source.IsPlaying || !Source.Loop && Source.Time >= ClipLength - endOffset;
    }
}
