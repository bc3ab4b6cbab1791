using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.UniversalOffers.Purchasing;

namespace Entities.Economy.Offers.Purchasing;

/// <summary>Grants every offer that was bought for money, now or some days ago.</summary>
public sealed class OfferCollectionPurchaseListener : AOfferCollectionPurchaseListener<IOffer>
{
    /// <summary>What can't be granted yet stays with the store and comes again.</summary>
    protected override bool ApplyPurchase(IOffer offer)
    {
        if (!AGame.IsServiceRegistered<IGlobalRewardClaimer>())
        {
            Debug.LogError($"[{nameof(OfferCollectionPurchaseListener)}] GlobalRewardClaimer is null");
            return false;
        }

        return OfferUtility.TryClaimRewardInternal(offer, OfferUtility.CreateReward(offer));
    }
}
