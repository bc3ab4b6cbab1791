using Tesk.Purchasing.Stores;
using Tesk.Rewards;
using Tesk.UniversalOffers.View;

namespace Tesk.UniversalOffers;

/// <summary>How far an attempt to buy has come.</summary>
public enum PurchaseState
{
    Undefined = 0,
    Pending = 1,

    /// <summary>For money it means that the store was asked: what was bought comes later.</summary>
    Success = 2,
    Failed = 3,
}

/// <summary>Why the player did not get an offer, whatever he wanted to pay with.</summary>
public enum OfferPurchaseFailureReason
{
    None = 0,
    Unknown = 1,
    InsufficientFunds = 2,
    ExistingPurchasePending = 3,
    VideoNotLoaded = 4,
    InvalidOfferType = 5,
    ClaimingRewardFailed = 6,
}

/// <summary>One attempt to buy an offer, from the button to its outcome.</summary>
/// <param name="offerDisplay">Whose button was pressed.</param>
public sealed class PurchaseContext(string? locationID, AOfferDisplay? offerDisplay = null)
{
    private const string NO_LOCATION = "Undefined";

    /// <summary>Where in the game it began. Null when it began elsewhere, such as a restored purchase.</summary>
    public string? LocationID { get; } = locationID;

    public AOfferDisplay? OfferDisplay { get; } = offerDisplay;

    /// <summary>What was granted.</summary>
    public IRewardInstance? RewardInstance { get; set; }

    public PurchaseState State { get; set; }

    public OfferPurchaseFailureReason FailureReason { get; set; }

    /// <summary>For an offer that was paid with money.</summary>
    public Product? Product { get; set; }

    public bool HasFailed => State == PurchaseState.Failed;

    public static PurchaseContext GetDefaultContext() => new(NO_LOCATION);

    public void SetFailed(OfferPurchaseFailureReason reason)
    {
        State = PurchaseState.Failed;
        FailureReason = reason;
    }
}

/// <summary>An offer that is being bought.</summary>
public sealed record OfferData(IBaseOffer OfferDefinition, PurchaseContext Context);
