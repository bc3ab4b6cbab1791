namespace Tesk.Timer.Views;

/// <summary>Shows the timer of a name.</summary>
public sealed class SimpleTimerView : ATimerView
{
    public TimerHandler _Timer = new();

    public string? TimerID
    {
        get => _Timer.TimerID;
        set
        {
            if (value == TimerID)
                return;

            _Timer.TimerID = value;
            if (IsVisible)
                Follow();
        }
    }

    protected override TimeSpan TimeLeft => _Timer.GetRemainingTimeSpan();

    protected override void OnShow()
    {
        base.OnShow();
        _Timer.SignalOnTimerStateChange.AddListener(ShowState);
        Follow();
    }

    protected override void OnHide()
    {
        _Timer.SignalOnTimerStateChange.RemoveListener(ShowState);
        _Timer.Disable();
        base.OnHide();
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _Timer.Dispose();
    }

    private void Follow()
    {
        if (_Timer is { IsValidID: true, Enabled: false })
            _Timer.Enable();
    }
}
