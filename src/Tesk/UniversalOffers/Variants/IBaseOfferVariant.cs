using Engine.Signals;

namespace Tesk.UniversalOffers.Variants;

/// <summary>A further offer inside of a provider, made from the provider's template.</summary>
public interface IBaseOfferVariant<T> where T : class, IBaseOffer
{
    string OfferID { get; }

    string VariantID { get; }

    /// <summary>Null until the variant is enabled.</summary>
    T? OfferDefinition { get; }

    void Enable(string baseOfferID, T offerTemplate, ABaseOfferDefinitionProvider provider);

    void Disable();

    void Reset();
}

/// <summary>Takes the place of the usual offer while it is on sale.</summary>
public interface IBaseSaleVariant<T> : IBaseOfferVariant<T> where T : class, IBaseOffer
{
    /// <summary>Whether it is on sale now.</summary>
    bool IsAvailable { get; }

    PricingData PricingData { get; }

    /// <summary>Null when no timer ends the sale.</summary>
    string? DurationTimerID { get; }

    Signal StateChanged { get; }

    /// <summary>One line for people.</summary>
    string GetSummary();
}

/// <summary>Can be bought a few times in each period.</summary>
public interface IBasePeriodicOfferVariant<T> : IBaseOfferVariant<T> where T : class, IBaseOffer
{
    int UsageCountLimit { get; }

    PricingData PricingData { get; }

    int GetRemainingUsagesCount(int currentPurchaseCount);
}
