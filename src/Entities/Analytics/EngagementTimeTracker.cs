using Engine.Frames;
using Tesk.Analytics.EngagementTime;

namespace Entities.Analytics;

/// <summary>Counts the time that each player plays.</summary>
public sealed class EngagementTimeTracker : AEngagementTimeTracker
{
    /// <summary>Whole seconds since 1970.</summary>
    public override long GetCurrentTimestamp() => new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds();

    public override bool IsUserEligibleForTracking() => true;

    protected override IEngagementTimeSO Data => throw new InvalidOperationException("Use variables");
}
