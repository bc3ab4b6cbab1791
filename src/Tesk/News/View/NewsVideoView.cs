using Engine.Ui;
using Tesk.StateControls.Toggles;
using Tesk.View;

namespace Tesk.News.View;

/// <summary>Plays the video of a news item while it is visible. Most players can't, so the item also needs an image.</summary>
public sealed class NewsVideoView : AViewBehaviour
{
    public required VideoPlayer _VideoPlayer;

    /// <summary>On once the video plays, for example to hide the image.</summary>
    public AToggleableBehaviour? _IsVideoNewsToggle;

    /// <summary>False to show only the image.</summary>
    public bool _ShowVideoIfPossible = true;

    private NewsInstance? _news;

    public void SetNewsInstance(NewsInstance news)
    {
        _news = news;
        if (IsVisible)
            Play();
    }

    protected override void OnShow()
    {
        base.OnShow();
        _VideoPlayer.Started.AddListener(ShowVideo, VisibleToken);
        Play();
    }

    protected override void OnHide()
    {
        base.OnHide();
        _VideoPlayer.Stop();
    }

    private void Play()
    {
        _VideoPlayer.Stop();
        _IsVideoNewsToggle?.State = false;
        if (!_ShowVideoIfPossible || _news is not { IsVideoNews: true })
            return;

        _VideoPlayer.Url = _news.VideoUrl;
        _VideoPlayer.Play();
    }

    private void ShowVideo() => _IsVideoNewsToggle?.State = true;
}
