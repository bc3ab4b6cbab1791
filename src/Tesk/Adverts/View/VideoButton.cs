using Engine.Signals;
using Engine.Ui.Controls;
using Tesk.View;

namespace Tesk.Adverts.View;

/// <summary>Offers something for watching a video to its end. While no advert service is there, no video can be had.</summary>
public class VideoButton : AViewBehaviour
{
    public Button? _Button;
    public string _UniqueLocationID = "";

    public Signal SignalVideoStarted { get; } = new();

    public Signal SignalVideoWatched { get; } = new();

    public Signal SignalVideoCanceled { get; } = new();

    /// <summary>Where in the game the video is offered.</summary>
    public string LocationID
    {
        get => _UniqueLocationID;
        set => _UniqueLocationID = value;
    }

    public bool IsDisabled
    {
        get => _Button?.Interactable == false;
        set => _Button?.Interactable = !value;
    }

    /// <summary>Whether a video can be watched now.</summary>
    public virtual bool IsReady => false;

    /// <summary>Grants what a watched video grants, without one.</summary>
    public void InvokeAdWatch() => SignalVideoWatched.Dispatch();
}
