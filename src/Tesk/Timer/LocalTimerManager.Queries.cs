namespace Tesk.Timer;

/// <summary>Finds timers and their remaining time.</summary>
public sealed partial class LocalTimerManager
{
    public IEnumerable<string> GetAllActiveTimerIDs() => _activeTimersDict.Keys;

    public IEnumerable<string> GetAllExpiredTimerIDs() => _expiredTimersDict.Keys;

    public IEnumerable<string> GetAllTimerIDs() => _activeTimersDict.Keys.Concat(_expiredTimersDict.Keys);

    public ITimerInfo? GetTimerInfo(string timerID) => GetActiveTimerInfo(timerID) ?? GetExpiredTimerInfo(timerID);

    public ITimerInfo? GetActiveTimerInfo(string timerID)
    {
        var timer = _activeTimersDict.GetValueOrDefault(timerID);
        RefreshTimerInfo(timer);
        return timer;
    }

    public ITimerInfo? GetExpiredTimerInfo(string timerID) => _expiredTimersDict.GetValueOrDefault(timerID);

    public void GetUnconsumedExpiredTimers(Action<ITimerInfo>? callback)
    {
        if (callback is null)
            return;

        foreach (var timer in _timeManagerSO.ExpiredTimers.ToArray())
        {
            if (!timer.IsConsumed)
                callback(timer);
        }
    }

    public List<ITimerInfo> GetRunningTimersWithPrefix(string prefix, List<ITimerInfo>? found = null) =>
        AddWithPrefix(_timeManagerSO.RunningTimers, prefix, found);

    public List<ITimerInfo> GetExpiredTimersWithPrefix(string prefix, List<ITimerInfo>? found = null) =>
        AddWithPrefix(_timeManagerSO.ExpiredTimers, prefix, found);

    public List<ITimerInfo> GetTimersWithPrefix(string prefix, List<ITimerInfo>? found = null) =>
        GetExpiredTimersWithPrefix(prefix, GetRunningTimersWithPrefix(prefix, found));

    public bool GetRemainingTicks(string timerID, out long ticks) =>
        GetRemainingTicks(_activeTimersDict.GetValueOrDefault(timerID), out ticks);

    public bool GetRemainingTicks(ITimerInfo? info, out long ticks)
    {
        ticks = long.MaxValue;
        if (info is not TimerInfoSO timer)
            return false;

        ticks = timer.ExpireTicks - (timer.IsPaused ? timer.PauseTicks : GetCurrentLocalTicks());
        return true;
    }

    public bool GetRemainingTimeSpan(string timerID, out TimeSpan remaining) =>
        GetRemainingTimeSpan(_activeTimersDict.GetValueOrDefault(timerID), out remaining);

    public bool GetRemainingTimeSpan(ITimerInfo? info, out TimeSpan remaining)
    {
        bool isFound = GetRemainingTicks(info, out long ticks);
        remaining = isFound ? new TimeSpan(ticks) : TimeSpan.Zero;
        return isFound;
    }

    public bool IsTimerActive(string timerID)
    {
        RefreshAll();
        return _activeTimersDict.ContainsKey(timerID);
    }

    public bool IsTimerRunning(string timerID) => IsTimerActive(timerID) && !_activeTimersDict[timerID].IsPaused;

    public bool IsTimerPaused(string timerID) => IsTimerActive(timerID) && _activeTimersDict[timerID].IsPaused;

    public bool IsTimerExpired(string timerID)
    {
        RefreshAll();
        return _expiredTimersDict.ContainsKey(timerID);
    }

    public bool IsTimerDefined(string timerID) => _activeTimersDict.ContainsKey(timerID) || _expiredTimersDict.ContainsKey(timerID);

    private static List<ITimerInfo> AddWithPrefix(List<TimerInfoSO> timers, string prefix, List<ITimerInfo>? found)
    {
        found ??= [];
        foreach (var timer in timers)
        {
            if (timer.ID.StartsWith(prefix, StringComparison.Ordinal))
                found.Add(timer);
        }

        return found;
    }
}
