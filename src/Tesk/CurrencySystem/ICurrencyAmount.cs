using System.Numerics;
using Tesk.CurrencySystem.Definitions;
using static Tesk.Utils.Helpers.MathHelper;

namespace Tesk.CurrencySystem;

/// <summary>
/// A number of one currency, such as 25 gems. Arithmetic gives new amounts and never mixes currencies.
/// </summary>
public interface ICurrencyAmount : IComparable<ICurrencyAmount>
{
    ABaseCurrencyDefinition? CurrencyDefinition { get; }

    bool IsFree { get; }

    bool IsNegative { get; }

    string GetID();

    string GetFormattedValue(bool useThousandsSeparator = true);

    TValue GetValue<TValue>() where TValue : struct, INumber<TValue>;

    ICurrencyAmount Add(ICurrencyAmount amount);

    ICurrencyAmount Subtract(ICurrencyAmount amount);

    /// <param name="roundingMode">With one, also a currency with decimals gets a whole number.</param>
    ICurrencyAmount Multiply(double factor, RoundingMode? roundingMode = null);

    ICurrencyAmount Multiply(float factor, RoundingMode? roundingMode = null);

    ICurrencyAmount Multiply(int factor, RoundingMode? roundingMode = null);

    ICurrencyAmount Copy();

    /// <summary>Rounded for a currency in whole numbers.</summary>
    ICurrencyAmount CopyWithValue(double newValue);
}

/// <summary>An amount that gives its number as its currency counts: whole or with decimals.</summary>
public interface ICurrencyAmount<T> : ICurrencyAmount where T : struct, INumber<T>
{
    T Value { get; set; }
}
