using Tesk.Core;
using Tesk.Core.GlobalManager;
using Tesk.Saving;

namespace Tesk.Analytics.EngagementTime;

/// <summary>Counts how long the player has had the game before them. All times are whole seconds.</summary>
public interface IEngagementTimeTracker : IService
{
    /// <summary>Null for players who are not counted.</summary>
    long? TotalUserEngagement { get; }

    /// <summary>When the present stretch of playing began; below 1 while there is none.</summary>
    long TrackingStartTimestamp { get; }

    /// <summary>How soon each count is saved.</summary>
    DirtyFlag SavingDirtyFlag { get; set; }

    bool IsUserEligibleForTracking();

    long GetCurrentTimestamp();

    /// <summary>Whole days since the first start.</summary>
    int GetCurrentRetentionDays();
}

/// <summary>Another place for the tracker's numbers.</summary>
public interface IEngagementTimeSO
{
    long RecordedTimeSeconds { get; set; }

    long TrackingStartTimestamp { get; set; }
}

/// <summary>Tells conditions how long the player has played in all.</summary>
public static class Engagement
{
    /// <summary>Null while nobody counts.</summary>
    public static long? Time => AGame.Service<IEngagementTimeTracker>()?.TotalUserEngagement;
}
