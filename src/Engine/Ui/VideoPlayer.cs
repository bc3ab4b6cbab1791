using System.Numerics;
using Engine.Audio;
using Engine.Device;
using Engine.Drawing;
using Engine.Frames;
using Engine.Logging;
using Engine.Objects;
using Engine.Signals;

namespace Engine.Ui;

/// <summary>
/// Plays a video on the <see cref="RawImage"/> of its object. It repeats, with its sound only the first time. Players need ffmpeg
/// for it, which few have: without it, nothing is shown, so put an image behind it.
/// </summary>
public sealed class VideoPlayer : Component
{
    private readonly SoundSource _sound = new();
    private TokenSource _playback;
    private double _time;

    /// <summary>A web address, or a file in the content folder like "videos/intro.webm". MP4 and WebM files can be played.</summary>
    public string Url { get; set; } = "";

    /// <summary>The group of the sound.</summary>
    public SoundGroup Group { get; set; } = Sounds.Effects;

    /// <summary>Dispatched with the first image.</summary>
    public Signal Started { get; } = new();

    private RawImage Image => Find<RawImage>()!;

    /// <summary>Plays the video from the beginning, until the component becomes inactive.</summary>
    public void Play()
    {
        Stop();
        if (VideoDecoder.Program is not null)
            Play(_playback.Restart(LifetimeToken)).Forget(nameof(VideoPlayer));
    }

    public void Stop()
    {
        _playback.End();
        _sound.Stop();
        Image.Source = null;
    }

    protected override void OnCreate() => Object.Add(_sound);

    protected override void OnFrame()
    {
        if (Sounds.IsPaused)
            return;

        _time += Time.UnscaledDelta;

        // The game doesn't catch up after a long frame, but the sound card has continued.
        if (Time.UnscaledDelta >= GameLoop.MAX_FRAME_SECONDS && _sound.IsPlaying)
            _sound.Time = _time;
    }

    protected override void OnDeactivate() => Stop();

    private async Task Play(CancellationToken token)
    {
        string? file = await VideoFile.Find(Url, token);
        if (file is null)
            return;

        await Wait.For(FramePoint.AfterLayout, token);
        var size = Vector2.Max(Image.Rectangle.Rect.Size * (Image.Canvas?.ScaleFactor ?? 1), Vector2.One);
        var (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        var (next, previous) = (new Texture(width, height), new Texture(width, height));
        var soundTask = Run(() => VideoDecoder.ReadSound(file, token));
        using var images = await Run(() => VideoDecoder.OpenImages(file, width, height, token));
        bool hasImage = await Run(() => images.TryReadImage(next.Pixels));
        if (!hasImage)
        {
            Log.Warning($"[{nameof(VideoPlayer)}] '{Url}' can't be played.");
            return;
        }

        StartSound(await soundTask);
        _time = 0;
        Started.Dispatch();
        for (int index = 0; hasImage;)
        {
            await Wait.Until(() => _time * VideoDecoder.FRAME_RATE >= index, token);
            next.MarkChanged();
            Image.Source = next;
            (next, previous) = (previous, next);

            // On a slow computer, leave out the images whose time has passed.
            int lateCount = Math.Max(0, (int)(_time * VideoDecoder.FRAME_RATE) - index - 1);
            index += 1 + lateCount;
            hasImage = await Run(() => images.TryReadImage(next.Pixels, lateCount));
        }

        async Task<T> Run<T>(Func<T> work)
        {
            var result = await GameLoop.Current.Background.Run(work);
            token.ThrowIfCancellationRequested();
            return result;
        }
    }

    private void StartSound(SoundData? data)
    {
        if (data is null)
            return;

        _sound.Clip = new SoundClip(Url, data);
        _sound.Group = Group;
        _sound.Play();
    }
}
