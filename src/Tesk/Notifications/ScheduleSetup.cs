using Tesk.DataStructures;
using Tesk.Timer;

namespace Tesk.Notifications;

/// <summary>When a reminder is planned.</summary>
public enum ScheduleModes
{
    DoNotSchedule = 0,
    OnGameStart = 1,
    OnSwitchToBackground = 2,
}

/// <summary>Whether a reminder comes after a while or at a time of the player's clock.</summary>
public enum ScheduleTypes
{
    SingleAfterTime = 0,
    SingleByDateTime = 1,
}

/// <summary>When a reminder comes: after a while, or at a time of the player's clock.</summary>
public struct ScheduleSetup
{
    public ScheduleTypes _Type;
    public UTimeSpan? _FirstTriggerAfterTime;
    public UDateTime? _FirstTrigger;

    public ScheduleSetup(TimeSpan afterTime) => _FirstTriggerAfterTime = afterTime;

    public ScheduleSetup(double seconds) : this(TimeSpan.FromSeconds(seconds))
    {
    }

    public ScheduleSetup(DateTime localTime) => (_Type, _FirstTrigger) = (ScheduleTypes.SingleByDateTime, localTime);

    public readonly ScheduleTypes Type => _Type;

    public readonly TimeSpan FirstTriggerAfterTime => _FirstTriggerAfterTime;

    public readonly DateTime FirstTrigger => _FirstTrigger;

    /// <summary>From now on; below zero for a time that has passed.</summary>
    public readonly TimeSpan Delay => _Type switch
    {
        ScheduleTypes.SingleAfterTime => FirstTriggerAfterTime,
        ScheduleTypes.SingleByDateTime => FirstTrigger - TimerUtils.Now,
        _ => throw new ArgumentOutOfRangeException(nameof(Type), _Type, null),
    };

    public readonly string PrintSchedule()
    {
        var delay = Delay;
        return $"trigger in {delay.Days}d, {delay.Hours}h, {delay.Minutes}m, {delay.Seconds}s";
    }
}
