namespace Tesk.Seasonality.Season;

/// <summary>Where a season stands, from its announcement to what still goes on after its end.</summary>
public enum SeasonState
{
    /// <summary>Never looked at the clock yet.</summary>
    Undefined = 0,
    Upcoming = 1,

    /// <summary>Something of it can be seen, and its start is still to come.</summary>
    Announced = 2,
    InProgress = 3,

    /// <summary>Its end has passed, and something of it still goes on.</summary>
    Overtime = 4,
    Ended = 5,

    /// <summary>Without a name or a definition.</summary>
    Invalid = 6,
}

/// <summary>From which moment of a season time is counted.</summary>
public enum TimeAnchor
{
    Start = 0,
    End = 1,
}

/// <summary>Says in which states the player can meet something of a season.</summary>
public static class SeasonStateExtensions
{
    public static bool IsActiveState(this SeasonState state) => state is SeasonState.Announced or SeasonState.InProgress or SeasonState.Overtime;
}
