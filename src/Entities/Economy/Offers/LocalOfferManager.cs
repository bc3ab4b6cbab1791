using Entities.Audio;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.Saving;
using Tesk.UniversalOffers;

namespace Entities.Economy.Offers;

/// <summary>The game's offers, with a memory of what was bought.</summary>
public sealed class LocalOfferManager : OfferManager
{
    /// <summary>Since the player began.</summary>
    public required PurchasedOfferCounterVariable _PurchasedOfferCounter;
    public required OfferPurchaseResetVariable _PurchaseResetVariable;

    /// <summary>In the present period of each offer that has one.</summary>
    public required PurchasedOfferCounterVariable _PeriodicOfferCounter;

    /// <summary>Grants what is bought for money.</summary>
    public required APurchaseListener _PurchaseListener;

    public static LocalOfferManager? Current => AGame.Service<OfferManager>() as LocalOfferManager;

    /// <param name="includePurchaseReset">Whether only purchases after the last reset count.</param>
    public bool IsOfferPurchased(string offerID, bool includePurchaseReset) => IsPurchased(offerID, includePurchaseReset ? offerID : null);

    /// <summary>Whether any offer of that place in the catalogue was bought, at the usual price or on sale.</summary>
    /// <inheritdoc cref="IsOfferPurchased"/>
    public bool IsProviderPurchased(ABaseOfferDefinitionProvider provider, bool includePurchaseReset)
    {
        string? reset = includePurchaseReset ? provider.OfferID : null;
        var offers = new List<IBaseOffer>();
        provider.PopulateAllOffers(offers);
        return IsPurchased(provider.OfferID, reset) || offers.Exists(offer => IsPurchased(offer.OfferID, reset));
    }

    public void RegisterOfferPurchased(string offerID, DirtyFlag dirtyFlag) => _PurchasedOfferCounter.RegisterOfferPurchased(offerID, dirtyFlag);

    /// <summary>An offer that can be bought once can be bought again from now on.</summary>
    public void ResetOfferPurchased(string offerID) => _PurchaseResetVariable.RegisterOfferReset(offerID);

    public int OfferPurchasedCount(string offerID) => _PurchasedOfferCounter.GetOfferPurchasedCount(offerID);

    public void ClearOfferPurchasedCount(string offerID) => _PurchasedOfferCounter.SetOfferPurchasedCount(offerID, 0, DirtyFlag.OnEndOfFrame);

    public int GetCurrentPeriodicOfferPurchaseCount(string key) => _PeriodicOfferCounter.GetOfferPurchasedCount(key);

    public void SetCurrentPeriodicOfferPurchaseCount(string key, int count) =>
        _PeriodicOfferCounter.SetOfferPurchasedCount(key, count, DirtyFlag.OnEndOfFrame);

    /// <summary>A sale counts under its own id.</summary>
    public override void OnOfferPurchased(IBaseOffer offer, PurchaseContext context)
    {
        // Gifts and videos have sounds of their own.
        if (offer.PricingType is not (PricingType.Free or PricingType.Advert))
            Sfx.Play("SFX_Purchase");

        if (TryGetDefinition(offer.OfferID, out var known))
            RegisterOfferPurchased(known.OfferID, DirtyFlag.OnEndOfFrame);

        base.OnOfferPurchased(offer, context);
    }

    protected override async Task LoadRoutine(Action<float> progressCallback)
    {
        await base.LoadRoutine(progressCallback);
        if (AGame.Service<IPurchasingManager>() is IAPManager store)
            store._PurchaseListeners.Add(_PurchaseListener);
    }

    private bool IsPurchased(string offerID, string? resetID)
    {
        if (!_PurchasedOfferCounter.IsOfferPurchased(offerID))
            return false;

        if (resetID is null || !_PurchaseResetVariable.TryGetOfferResetTS(resetID, out var reset))
            return true;

        _PurchasedOfferCounter.TryGetLastOfferPurchasedTimestamp(offerID, out var last);
        return last.Value > reset.Value;
    }
}
