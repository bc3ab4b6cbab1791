using Engine.Frames;

namespace Tesk.Timer;

/// <summary>Tells of each midnight of a clock. All who follow it share one timer.</summary>
public sealed class MidnightWatch : IDisposable
{
    private readonly DateTimeKind _kind;
    private readonly TimerHandler _timer;
    private readonly Action _onMidnight;

    public MidnightWatch(DateTimeKind kind, Action onMidnight)
    {
        (_kind, _onMidnight) = (kind, onMidnight);
        _timer = new TimerHandler(TimerUtils.GetMidnightTimerID(kind));
        _timer.Enable();
        StartTimer();
        _timer.SignalOnTimerStateChange.AddListener(OnStateChange);
    }

    public void Dispose()
    {
        _timer.SignalOnTimerStateChange.RemoveListener(OnStateChange);
        _timer.Dispose();
    }

    /// <summary>A midnight more than a day away was set by a clock that has been set back since.</summary>
    private void StartTimer()
    {
        if (!_timer.IsRunning || _timer.GetRemainingTimeSpan() > TimeSpan.FromDays(1))
            _timer.StartTimer(TimerUtils.GetExpirationDurationForTimeOfDay(TimerUtils.GetCurrentDateTime(_kind), 0, 0, 0));
    }

    private void OnStateChange(TimerState state)
    {
        if (state == TimerState.Running)
            StartTimer();

        if (state != TimerState.Expired)
            return;

        _onMidnight();
        StartAgain().Forget(nameof(MidnightWatch));
    }

    /// <summary>Everybody hears of the midnight before the first one starts the timer again.</summary>
    private async Task StartAgain()
    {
        await Wait.For(FramePoint.End);
        StartTimer();
    }
}
