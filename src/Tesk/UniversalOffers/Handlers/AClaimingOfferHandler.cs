using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.Saving;

namespace Tesk.UniversalOffers.Handlers;

/// <summary>
/// Grants the reward and takes the price itself. The reward comes first, in the same frame: both are saved together, and
/// a reward that cannot be granted costs nothing.
/// </summary>
public abstract class AClaimingOfferHandler<T> : AOfferHandler<T> where T : class, IBaseOffer
{
    /// <summary>The game's way to grant what an offer holds.</summary>
    /// <param name="callback">Takes the context, or null when nothing was granted.</param>
    protected abstract void TryClaimReward(IBaseOffer offer, PurchaseContext context, Action<PurchaseContext?> callback);

    protected void Claim(IBaseOffer offer, PurchaseContext context, Action takePrice, Action<PurchaseContext> callback) =>
        TryClaimReward(offer, context, claimed =>
        {
            if (claimed is null or { HasFailed: true })
            {
                Debug.LogError($"[PurchaseHandler] Unable to Apply reward for '{offer.OfferID}'");
                if (!context.HasFailed)
                    context.SetFailed(OfferPurchaseFailureReason.ClaimingRewardFailed);
            }
            else
            {
                // The player has it by now: whatever fails in those who hear of the payment, the purchase counts.
                Guard.Call(takePrice);
                Guard.Call(() => InvokeOfferPurchased(offer, context));
                context.State = PurchaseState.Success;
            }

            callback(context);
        });

    /// <summary>Prices in the same currency count together.</summary>
    protected static bool CanPay(IBaseOffer offer) =>
        AGame.Service<ICurrencyManager>()?.HasEnoughCurrencyTotal(offer.AllPrices()) ?? false;

    protected static void Pay(IBaseOffer offer) => AGame.Service<ICurrencyManager>()!.SpendCurrency(offer.AllPrices(), DirtyFlag.OnEndOfFrame);
}
