using Tesk.DataStructures;
using Tesk.Saving;
using Tesk.Timer;

namespace Entities.Seasonality;

/// <summary>
/// When the seasons of a player begin to count: once, and once more for each clock that was wrong by months. Each of these
/// calendars holds from its start until that of the next one, so what a clock has put out of sight comes back with its time.
/// </summary>
/// <param name="First">Its default means that no season has begun yet.</param>
/// <param name="Further">In seconds since 1970, in the order in which they were opened.</param>
public readonly record struct SeasonCalendars(PersistentDateTimeVariable First, PersistentLongListVariable Further)
{
    /// <summary>Nobody waits longer for a season. What begins later was opened by a clock that was far ahead, or the present one is far behind.</summary>
    private static readonly TimeSpan LongestWait = TimeSpan.FromDays(30);

    public bool IsOutOfReach => At(TimerUtils.UtcNow).Start > TimerUtils.UtcNow + LongestWait;

    private DateTime[] Starts => [First.GetValue().ConvertToUtc(), .. Further.GetValue().List.Select(static start => DateTime.UnixEpoch.AddSeconds(start))];

    /// <summary>The last one that had begun by then, or else the one that begins first.</summary>
    public SeasonCalendar At(DateTime time)
    {
        var starts = Starts;
        var start = starts.Where(start => start <= time).DefaultIfEmpty(starts.Min()).Max();
        return new SeasonCalendar(Array.IndexOf(starts, start), start, starts.Where(next => next > start).DefaultIfEmpty(DateTime.MaxValue).Min());
    }

    public void Open(DateTime start)
    {
        if (First.GetValue() == First.DefaultValue)
        {
            First.SetValue(start, DirtyFlag.OnEndOfFrame);
            return;
        }

        Further.GetValue().List.Add((long)(start - DateTime.UnixEpoch).TotalSeconds);
        Further.SetDirty(DirtyFlag.OnEndOfFrame);
    }
}

/// <summary>Seasons that follow each other from one moment on.</summary>
/// <param name="Number">0 for the first one.</param>
/// <param name="End">When the next one begins.</param>
public sealed record SeasonCalendar(int Number, DateTime Start, DateTime End);
