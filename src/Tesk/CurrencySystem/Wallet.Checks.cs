using System.Numerics;
using Tesk.CurrencySystem.Definitions;

namespace Tesk.CurrencySystem;

/// <summary>Answers whether an amount can be paid, from the real balance or from the shown one.</summary>
public sealed partial class Wallet
{
    public bool HasEnoughCurrency<T>(ABaseCurrencyDefinition? definition, T minAmount) where T : struct, INumber<T> =>
        GetCurrencyPocket<T>(definition) is { } pocket && pocket.Value >= minAmount;

    /// <summary>What costs nothing is affordable, also in debt.</summary>
    public bool HasEnoughCurrency(ICurrencyAmount? currencyAmount) =>
        currencyAmount is null or { IsFree: true }
        || (GetCurrencyPocket(currencyAmount.CurrencyDefinition)?.CurrencyAmount.CompareTo(currencyAmount) >= 0);

    /// <summary>Looks at each amount alone; see <see cref="HasEnoughCurrencyTotal"/>.</summary>
    public bool HasEnoughCurrency(IEnumerable<ICurrencyAmount> currencyAmounts) =>
        currencyAmounts.All(HasEnoughCurrency);

    /// <summary>Whether all can be paid together.</summary>
    public bool HasEnoughCurrencyTotal(IEnumerable<ICurrencyAmount> currencyAmounts) =>
        HasEnoughCurrency(currencyAmounts.SumUpCurrencyAmounts());

    /// <summary>Whether the shown balance covers the amount, while coins are under way.</summary>
    public bool HasEnoughCurrencyDisplayValue<T>(ABaseCurrencyDefinition? definition, T minAmount)
        where T : struct, INumber<T> =>
            GetCurrencyPocket<T>(definition) is { } pocket && pocket.DisplayValue >= minAmount;

    /// <inheritdoc cref="HasEnoughCurrencyDisplayValue{T}"/>
    public bool HasEnoughCurrencyDisplayValue(ICurrencyAmount? currencyAmount) =>
        currencyAmount is null or { IsFree: true }
        || (GetCurrencyPocket(currencyAmount.CurrencyDefinition)?.DisplayCurrencyAmount.CompareTo(currencyAmount) >= 0);
}
