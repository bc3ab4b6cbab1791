namespace Tesk.Adverts;

/// <summary>What an offer wall has paid in one of its currencies.</summary>
/// <param name="CurrencyID">The network's own name of the currency.</param>
/// <param name="Change">Since its last report.</param>
/// <param name="Total">Of all time.</param>
public readonly record struct OfferWallCurrencyUpdate(string CurrencyID, long Change, long Total)
{
    public OfferWallCurrencyUpdate(string currencyID) : this(currencyID, 0, 0)
    {
    }
}
