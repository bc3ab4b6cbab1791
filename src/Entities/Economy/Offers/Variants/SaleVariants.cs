using Tesk.UniversalOffers.Variants;

namespace Entities.Economy.Offers.Variants;

/// <summary>Sells an offer of the shop at another price for a while.</summary>
public interface ISaleVariant : IBaseSaleVariant<IOfferDefinition>
{
    SimpleOfferVisualBundleOverride VisualBundleOverride { get; }

    /// <summary>It can be bought when the usual offer can, so that a one-time offer is sold once.</summary>
    static IOfferDefinition GetOverrideCopy(IOfferDefinition baseOffer, ISaleVariant variant) => new OfferDefinition(
        variant.OfferID,
        variant.PricingData,
        baseOffer.RewardGenerator,
        baseOffer.ClaimMetaData,
        baseOffer.VisualBundle?.GetOverriddenBundle(variant.VisualBundleOverride),
        new OfferDynamicData { _DurationTimerID = variant.DurationTimerID ?? "" },
        baseOffer.AvailabilityFunc);
}

/// <summary>A sale that runs once, from one date to another.</summary>
public sealed class OneTimeSaleVariant : AOneTimeSaleVariant<IOfferDefinition>, ISaleVariant
{
    public SimpleOfferVisualBundleOverride _VisualBundleOverride = new();

    public SimpleOfferVisualBundleOverride VisualBundleOverride => _VisualBundleOverride;

    protected override IOfferDefinition CreateOfferDefinition(IOfferDefinition offerTemplate) => ISaleVariant.GetOverrideCopy(offerTemplate, this);
}

/// <summary>A sale that comes back again and again between its two dates.</summary>
public sealed class PeriodicSaleVariant : APeriodicSaleVariant<IOfferDefinition>, ISaleVariant
{
    public SimpleOfferVisualBundleOverride _VisualBundleOverride = new();

    public SimpleOfferVisualBundleOverride VisualBundleOverride => _VisualBundleOverride;

    protected override IOfferDefinition CreateOfferDefinition(IOfferDefinition offerTemplate) => ISaleVariant.GetOverrideCopy(offerTemplate, this);
}
