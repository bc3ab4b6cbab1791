using Engine.Tweening;

namespace Tesk.Audio;

public sealed partial class PlaylistController
{
    public void Stop(PlaybackOptions? options = null)
    {
        if (!CanControl("stop") || PlaybackState == PlaybackState.Stopped)
            return;

        // A stopped song has not ended: nothing follows it.
        _autoplayCancellationSource?.Cancel();
        Leave(options, _frontSource!.Stop);
    }

    public void Pause(PlaybackOptions? options = null)
    {
        if (CanControl("pause") && IsPlaying)
            Leave(options, _frontSource!.Pause);
    }

    /// <summary>Goes on after a pause, also while the song still fades out towards it.</summary>
    public void Resume(PlaybackOptions? options = null)
    {
        if (!CanControl("resume") || !IsInPlaylist(_currentClipIndex) || PlaybackState is not (PlaybackState.Paused or PlaybackState.Pausing))
            return;

        Tweens.Kill(_frontSource!.Source);
        FadeIn(_Playlist[_currentClipIndex], TransitionOf(options));
        _frontSource.Resume();
    }

    private static ITransitionParameters TransitionOf(PlaybackOptions? options) =>
        options?.TransitionParams ?? PlaybackOptions.DefaultTransitionParams;

    /// <param name="ended">Also called when another fade takes over.</param>
    private static void FadeOut(EnhancedAudioSource source, ITransitionParameters transition, Action ended) =>
        Fade(source, 0, transition.Duration, transition.OutEase).OnKill(ended);

    // Music is heard while the game stands still, and at triple speed as well.
    private static Tween Fade(EnhancedAudioSource source, float volume, float seconds, Ease ease) =>
        Tweens.To(() => source.Source.Volume, value => source.Source.Volume = value, volume, seconds)
            .SetEase(ease).SetUnscaled().SetTarget(source.Source);

    private void FadeIn(PlaylistItem item, ITransitionParameters transition) =>
        Fade(_frontSource!, item._Volume, transition.Duration, transition.InEase);

    private void Leave(PlaybackOptions? options, Action ended)
    {
        Tweens.Kill(_frontSource!.Source);
        _frontSource.SetPausingState();
        FadeOut(_frontSource, TransitionOf(options), ended);
    }
}
