namespace Tesk.Seasonality.ModuleBundles.BattlePass;

/// <summary>What one claim takes. Analytics know the modes by their names.</summary>
public enum BattlePassClaimMode
{
    /// <summary>One tier of one track.</summary>
    Single = 0,

    /// <summary>All that waits on one track up to a tier.</summary>
    UpToTier = 1,
    UpToTierAllTracks = 2,
    All = 3,

    /// <summary>As <see cref="All"/>, when the window opens.</summary>
    UponOpen = 4,

    /// <summary>As <see cref="All"/>, by the pass itself whenever there is something new.</summary>
    Auto = 5,
}

/// <summary>How the reward of a tier on a track stands.</summary>
public enum BattlePassTierState
{
    /// <summary>Not reached yet.</summary>
    Locked = 0,
    Unclaimed = 1,
    Claimed = 2,

    /// <summary>The track is not the player's.</summary>
    NotPurchased = 3,
}
