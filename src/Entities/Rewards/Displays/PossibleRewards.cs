using System.Globalization;
using Entities.Economy;
using Entities.Loadout.Materials;
using Tesk.Rewards.Generators;
using Tesk.Rewards.Generators.Presets;

namespace Entities.Rewards.Displays;

/// <summary>What a generator may give, without asking it for anything.</summary>
public static class PossibleRewards
{
    public static IEnumerable<(string Icon, string Amount)> Of(ARewardGenerator? generator) => generator switch
    {
        BundleDefinition bundle => bundle.Records.SelectMany(static record => Of(record.RewardPreset)),
        RollTableDefinition table => table.Records.SelectMany(static record => Of(record.RewardPreset)),
        _ => [],
    };

    private static IEnumerable<(string Icon, string Amount)> Of(ARewardPreset? preset) => preset switch
    {
        CurrencyRewardPreset { Currency: { } currency, Amount: var amount } => [(MoneyKit.IconOf(currency), Number(amount))],
        RangeCurrencyRewardPreset { Currency: { } currency } range => [(MoneyKit.IconOf(currency), $"{Number(range.MinAmount)}–{Number(range.MaxAmount)}")],
        TowerMaterialRandomRewardPreset parts => [("tower-part", Number(parts._Amount))],
        TowerMaterialRewardPreset parts => [("tower-part", Number(parts._Amount))],
        { NestedGenerator: { } nested } => Of(nested),
        _ => [],
    };

    private static string Number(double amount) => amount.ToString("N0", CultureInfo.InvariantCulture);
}
