using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Utils;

namespace Tesk.Rewards.CurrencyRewards;

/// <summary>Makes the reward that fits the numbers of a currency.</summary>
public static class CurrencyRewardFactory
{
    /// <summary>
    /// Amounts beyond the range of the currency give as much as it can hold. Null without a currency.
    /// </summary>
    public static ICurrencyRewardInstance? CreateCurrencyRewardInstance(
        this ABaseCurrencyDefinition? currency, double amount) =>
        currency switch
        {
            ACurrencyDefinition<int> => new CurrencyIntRewardInstance(currency, Money.FromDouble<int>(amount)),
            ACurrencyDefinition<double> => new CurrencyDoubleRewardInstance(currency, Money.FromDouble<double>(amount)),
            _ => null,
        };

    public static ICurrencyRewardInstance? ToRewardInstance(this ICurrencyAmount amount) =>
        CreateCurrencyRewardInstance(amount.CurrencyDefinition, amount.GetValue<double>());

    /// <summary>Data that no balance can hold, or that takes money away, is a mistake and gives nothing.</summary>
    internal static IRewardInstance? CreateFromData(object source, ABaseCurrencyDefinition? currency, double amount)
    {
        if (currency is null)
            return RewardDraw.Refuse(source, "has no currency");

        double most = currency is ACurrencyDefinition<int> ? int.MaxValue : double.MaxValue;
        return amount >= 0 && amount <= most
            ? CreateCurrencyRewardInstance(currency, amount)
            : RewardDraw.Refuse(source, $"would give {amount} {currency.UniqueID}");
    }
}
