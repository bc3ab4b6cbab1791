using Engine.Assets;
using Engine.Objects;
using Tesk.Localization;
using Tesk.Purchasing;
using Tesk.View.Windows;

namespace Entities.Shop;

/// <summary>What sells for money.</summary>
public static class StoreServices
{
    public static readonly Template<IAPManager> Purchasing = new("Services/Purchasing", static () => new SceneObject("Purchasing").Add(new IAPManager
    {
        _ConfirmationWindow = Assets.Load<WindowDefinition>("windows/trial-purchase"),
        _PurchasingHistorySaveVariable = Assets.Load<PurchasingHistorySaveVariable>("saves/purchases"),
        _PendingPurchaseTitleTerm = new LocalizedTextField("Shop/Pending"),
        _UnavailableTitleTerm = new LocalizedTextField("Shop/NotAvailable"),
        _UnavailableDescriptionTerm = new LocalizedTextField("Shop/StoreUnavailable"),
        _UnavailablePriceTerm = new LocalizedTextField("Shop/Loading"),
        _MissingProductTitleTerm = new LocalizedTextField("Shop/NotAvailable"),
        _MissingProductDescriptionTerm = new LocalizedTextField("Shop/ProductMissing"),
        _MissingProductPriceTerm = new LocalizedTextField("Shop/NotAvailable"),
    }));
}
