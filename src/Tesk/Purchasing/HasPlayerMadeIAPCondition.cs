using Tesk.Core.GlobalManager;
using Tesk.Serialization;
using Tesk.Unlockables.Requirements;

namespace Tesk.Purchasing;

/// <summary>Met when the player has ever bought something for money.</summary>
[JsonTypeName("HasPlayerMadeIAP")]
public sealed class HasPlayerMadeIAPCondition : ABoolRequirement
{
    public override void RegisterListeners() => AGame.Service<IPurchasingHistoryTracker>()?.ProductPurchased.AddListener(OnProductPurchased);

    public override void UnregisterListeners() => AGame.Service<IPurchasingHistoryTracker>()?.ProductPurchased.RemoveListener(OnProductPurchased);

    protected override bool GetValue() => AGame.Service<IPurchasingHistoryTracker>()?.HasAnyProductBeenClaimed() == true;

    private void OnProductPurchased(string productID) => DispatchStateChanged();
}
