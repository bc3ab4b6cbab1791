using Engine.Signals;
using Tesk.CurrencySystem;
using Tesk.Purchasing;
using Tesk.Rewards;

namespace Tesk.UniversalOffers;

/// <summary>Something that the player can buy, whatever the price is paid with.</summary>
public interface IBaseOffer
{
    string OfferID { get; }

    PricingType PricingType { get; }

    ProductID ProductID { get; }

    ICurrencyAmount? Price { get; }

    /// <summary>Paid together with <see cref="Price"/>.</summary>
    IReadOnlyList<ICurrencyAmount> Prices { get; }

    PricingData? PricingData { get; }

    Signal OnStateChangedSignal { get; }

    /// <summary>Whether it can be bought now.</summary>
    bool IsAvailable { get; }
}

/// <summary>An offer together with exactly what it gives.</summary>
public interface IBaseOfferInstance : IBaseOffer
{
    /// <summary>Null when the game no longer has that offer.</summary>
    IBaseOffer? BaseOfferDefinition { get; }

    IRewardInstance? RewardInstance { get; }
}

/// <summary>Lists all that an offer costs in currencies.</summary>
public static class BaseOfferExtensions
{
    /// <summary>Everything that is paid in currencies, the single price first.</summary>
    public static IReadOnlyList<ICurrencyAmount> AllPrices(this IBaseOffer offer) =>
        offer.Price is { } price ? [price, .. offer.Prices] : offer.Prices;
}
