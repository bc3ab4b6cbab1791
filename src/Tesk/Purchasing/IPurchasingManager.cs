using Engine.Logging;
using Engine.Signals;
using Tesk.Core;
using Tesk.Core.Logging;
using Tesk.Purchasing.Stores;

namespace Tesk.Purchasing;

/// <summary>Hears of a purchase just before the store is asked.</summary>
public delegate void OnInitiatingPurchaseDelegate(string productID);

/// <param name="purchased">False when the purchase failed.</param>
/// <param name="consumed">Whether the player has what was bought.</param>
/// <param name="reason">Why it failed; unknown after a success.</param>
public delegate void OnPurchaseResultDelegate(Product product, bool purchased, bool consumed, PurchaseFailureReason reason);

/// <summary>Hears of a purchase once the player has what was bought.</summary>
public delegate void OnPurchaseClaimedDelegate(Product product);

/// <summary>The one way in which the game sells for money.</summary>
public interface IPurchasingManager : IService
{
    event OnInitiatingPurchaseDelegate? OnInitiatingPurchaseEvent;

    /// <summary>A purchase ended, bought or failed.</summary>
    event OnPurchaseResultDelegate? OnPurchaseResultEvent;

    /// <summary>The player has what was bought. Comes once for each purchase.</summary>
    event OnPurchaseClaimedDelegate? OnPurchaseClaimedEvent;

    bool Initialized { get; }

    /// <summary>After everything that may change what a button shows.</summary>
    Signal OnStateChange { get; }

    /// <summary>Empty when none is under way.</summary>
    string? CurrentPurchaseID { get; }

    bool PurchaseInProgress { get; }

    bool RestoringTransactions { get; }

    /// <summary>The store has answered: whether all that it knows of was brought back.</summary>
    Signal<bool> TransactionsRestored { get; }

    string PendingPurchase { get; }

    string UnavailableTitle { get; }

    string UnavailableDescription { get; }

    string UnavailablePrice { get; }

    string MissingProductTitle { get; }

    string MissingProductDescription { get; }

    string MissingProductPrice { get; }

    void InitializePurchasing();

    Product? GetProduct(string productID);

    IReadOnlyList<string>? GetProductIDs();

    /// <returns>Whether the store was asked. The outcome comes as an event.</returns>
    bool InitiatePurchase(string productID);

    void RestoreTransactions();

    void RegisterLogger(IIAPLogger logger);

    /// <summary>Whether the product is bought but its payment has not arrived.</summary>
    bool IsProductDeferred(string productID);

    void Log(LogKind logType, string message, LogOption option = LogOption.None);
}

/// <summary>Knows what was ever bought for money.</summary>
public interface IPurchasingHistoryTracker : IService
{
    Signal<string> ProductPurchased { get; }

    bool HasProductBeenClaimed(string productID);

    bool HasAnyProductBeenClaimed();

    void RegisterProductPurchased(string productID);
}
