using Engine.Signals;

namespace Tesk.CustomUI.Notifications;

/// <summary>Counts what waits for the player behind one button. Holders form a tree, whose totals are the sums below.</summary>
public interface INotificationHolder
{
    /// <summary>Something has changed here or below.</summary>
    Signal StateUpdatedSignal { get; }

    int TotalNotificationsCount { get; }

    int OwnNotificationsCount { get; set; }

    /// <summary>For holders that know one thing or none.</summary>
    bool OwnNotificationEnabled { get; set; }

    /// <summary>When the own count last rose, in real seconds since the start.</summary>
    float OwnEnabledTimestamp { get; }

    /// <summary>What the player has not looked at yet.</summary>
    int OwnUnseenCount { get; set; }

    int TotalUnseenCount { get; }
}
