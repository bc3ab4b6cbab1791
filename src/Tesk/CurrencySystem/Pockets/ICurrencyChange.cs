using System.Numerics;
using Tesk.CurrencySystem.Definitions;

namespace Tesk.CurrencySystem.Pockets;

/// <summary>By how much a real or shown balance moved.</summary>
public interface ICurrencyChange
{
    ICurrencyAmount GetAsCurrencyAmount(ABaseCurrencyDefinition? definition);

    /// <summary>Below zero for spending.</summary>
    int GetCompareToZero();
}

/// <param name="ChangeDelta">Negative for spending.</param>
/// <param name="CurrentValue">The shown balance, also when the real one changed.</param>
public readonly record struct CurrencyChange<T>(T ChangeDelta, T CurrentValue) : ICurrencyChange
    where T : struct, INumber<T>
{
    public ICurrencyAmount GetAsCurrencyAmount(ABaseCurrencyDefinition? definition) =>
        new CurrencyAmount<T>(definition as ACurrencyDefinition<T>, ChangeDelta);

    public int GetCompareToZero() => ChangeDelta.CompareTo(T.Zero);
}

/// <param name="FromPosition">Where the coins start, on the top canvas; null for nowhere in particular.</param>
/// <param name="Delay">Seconds before they start.</param>
public readonly record struct CurrencyAnimatedChange<T>(CurrencyChange<T> Change, Vector3? FromPosition, float Delay)
    where T : struct, INumber<T>;
