namespace Tesk.Purchasing.Stores;

/// <summary>
/// A place where products are sold for money. It answers through the callback, on the main thread and never inside a
/// call. A purchase stays open until it is finished: the store tells of it again at each start.
/// </summary>
public interface IStore
{
    void Initialize(IStoreCallback callback);

    /// <summary>Asks for prices and texts. Open purchases come with the answer.</summary>
    void RetrieveProducts(IReadOnlyList<ProductDefinition> products);

    void Purchase(ProductDefinition product, string developerPayload);

    /// <summary>The player has what was paid for.</summary>
    void FinishTransaction(ProductDefinition product, string? transactionID);
}

/// <summary>For stores where payments can take days.</summary>
public interface IDeferringStore : IStore
{
    /// <summary>Whether a purchase of the product waits for its payment.</summary>
    bool IsDeferred(string productID);
}

/// <summary>For stores that know what the player has bought on other devices.</summary>
public interface IRestoringStore : IStore
{
    /// <summary>Tells of everything that is kept as if it had just been bought.</summary>
    /// <param name="onCompleted">Takes whether it worked, and otherwise why not.</param>
    void RestoreTransactions(Action<bool, string?> onCompleted);
}

/// <summary>What a store tells the game.</summary>
public interface IStoreCallback
{
    void OnSetupFailed(InitializationFailureReason reason, string? message = null);

    void OnProductsRetrieved(IReadOnlyList<ProductDescription> products);

    void OnPurchaseSucceeded(string productID, string? receipt, string? transactionID);

    void OnPurchaseFailed(PurchaseFailureDescription failure);

    /// <summary>The payment takes longer; its outcome comes some other day.</summary>
    void OnPurchaseDeferred(string productID);
}

/// <summary>Why a store cannot sell anything at all.</summary>
public enum InitializationFailureReason
{
    PurchasingUnavailable = 0,
    NoProductsAvailable = 1,
    AppNotKnown = 2,
}

/// <summary>Why a single purchase came to nothing.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    PaymentDeclined = 3,
    UserCancelled = 4,
    Unknown = 5,
}

/// <summary>What a store tells of a purchase that came to nothing.</summary>
public sealed record PurchaseFailureDescription(string ProductID, PurchaseFailureReason Reason, string Message = "");

/// <summary>The game's answer to a purchase: whether the store may close it.</summary>
public enum PurchaseProcessingResult
{
    /// <summary>The player has what was bought; the store may close the purchase.</summary>
    Complete = 0,

    /// <summary>Nothing was granted yet; the purchase stays open.</summary>
    Pending = 1,
}
