using Tesk.Core;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures.Variables.PersistentVariables;
using Tesk.Purchasing.Stores;

namespace Tesk.Purchasing;

/// <summary>Tells purchases that began on this device from those that the store brings from elsewhere.</summary>
public interface ILocallyInitiatedPurchases : IService
{
    event Action<Product>? OnLocallyInitializedPurchaseClaimed;

    event Action<Product>? OnRestorePurchaseClaimed;

    bool IsLocallyInitiatedPurchase(string productID);

    bool IsLocallyInitiatedPurchase(Product product);
}

/// <summary>Remembers across restarts which purchases began here, so that a late payment is not taken for a restored one.</summary>
public sealed class LocallyInitiatedPurchasesTracker : AService<ILocallyInitiatedPurchases>, ILocallyInitiatedPurchases
{
    /// <summary>The products whose purchase began here and has not ended, the oldest first.</summary>
    public required PreferencesStringListVariable _PurchaseIDs;

    private IPurchasingManager? _purchasing;

    public event Action<Product>? OnLocallyInitializedPurchaseClaimed;

    public event Action<Product>? OnRestorePurchaseClaimed;

    public bool IsLocallyInitiatedPurchase(string productID) => _PurchaseIDs.Value.Contains(productID);

    public bool IsLocallyInitiatedPurchase(Product product) => IsLocallyInitiatedPurchase(product.ID);

    /// <summary>Registers when there is something to follow.</summary>
    protected override void OnCreate() => AGame.AddOnServiceCallback<IPurchasingManager>(Initialize);

    protected override void OnDispose()
    {
        AGame.RemoveOnServiceCallback<IPurchasingManager>(Initialize);
        if (_purchasing is null)
            return;

        _purchasing.OnInitiatingPurchaseEvent -= HandleInitiatingPurchase;
        _purchasing.OnPurchaseResultEvent -= HandlePurchaseResult;
        _purchasing.OnPurchaseClaimedEvent -= HandlePurchaseClaimed;
        base.OnDispose();
    }

    private void Initialize(IPurchasingManager purchasing)
    {
        _purchasing = purchasing;
        purchasing.OnInitiatingPurchaseEvent += HandleInitiatingPurchase;
        purchasing.OnPurchaseResultEvent += HandlePurchaseResult;
        purchasing.OnPurchaseClaimedEvent += HandlePurchaseClaimed;
        RegisterService();
    }

    private void HandleInitiatingPurchase(string productID)
    {
        _PurchaseIDs.Value.Add(productID);
        _PurchaseIDs.SaveValue();
    }

    private void HandlePurchaseResult(Product product, bool purchased, bool consumed, PurchaseFailureReason reason)
    {
        if (!purchased && _PurchaseIDs.Value.Remove(product.ID))
            _PurchaseIDs.SaveValue();
    }

    private void HandlePurchaseClaimed(Product product)
    {
        if (_PurchaseIDs.Value.Remove(product.ID))
        {
            _PurchaseIDs.SaveValue();
            OnLocallyInitializedPurchaseClaimed?.Invoke(product);
        }
        else
        {
            OnRestorePurchaseClaimed?.Invoke(product);
        }
    }
}
