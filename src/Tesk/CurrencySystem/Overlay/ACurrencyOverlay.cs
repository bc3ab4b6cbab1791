using Tesk.CurrencySystem.Definitions;
using Tesk.View;

namespace Tesk.CurrencySystem.Overlay;

/// <summary>Shows balances over everything else, while they matter.</summary>
public abstract class ACurrencyOverlay : ParentViewBehaviour
{
    /// <summary>Shows what a window asks for, and lets go of all else.</summary>
    /// <param name="windowCurrencies">Null for none.</param>
    public abstract void SetDisplayedCurrencies(IReadOnlyList<ABaseCurrencyDefinition>? windowCurrencies);

    /// <summary>Lets go of what the next window does not ask for. It shows nothing new.</summary>
    public abstract void WillRequireCurrencies(IReadOnlyList<ABaseCurrencyDefinition>? windowCurrencies);

    public abstract void IndicateNotEnoughCurrency(ABaseCurrencyDefinition currency);
}
