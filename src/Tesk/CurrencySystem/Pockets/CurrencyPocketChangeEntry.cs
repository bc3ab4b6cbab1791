using System.Numerics;
using Engine.Objects;
using Tesk.CurrencySystem.Utils;

namespace Tesk.CurrencySystem.Pockets;

/// <summary>A change that the shown balance has not followed yet. Whoever holds it applies or animates it once.</summary>
public interface IUpdateCurrencyDisplayValue
{
    ACurrencyPocket? CurrencyPocket { get; }

    /// <summary>False for a change that did not happen.</summary>
    bool IsValid { get; }

    void ApplyToDisplayValue();

    /// <summary>Both changes as one; the other is ignored when it belongs to another balance.</summary>
    IUpdateCurrencyDisplayValue Plus(IUpdateCurrencyDisplayValue? other);

    /// <summary>Offers the change to the coins that fly; without any it is applied at once.</summary>
    void Animate(Vector3? fromPosition = null, float delay = 0);

    void Animate(Transform? from, float delay = 0) => Animate(from?.Position, delay);
}

public readonly record struct CurrencyPocketChangeEntry<T>(CurrencyChange<T> CurrencyChange, ACurrencyPocket<T>? Pocket)
    : IUpdateCurrencyDisplayValue where T : struct, INumber<T>
{
    public bool IsValid => Pocket is not null;

    public ACurrencyPocket? CurrencyPocket => Pocket;

    public void ApplyToDisplayValue() => Pocket?.ApplyChangeToDisplayValue(CurrencyChange);

    public IUpdateCurrencyDisplayValue Plus(IUpdateCurrencyDisplayValue? other)
    {
        if (other is not CurrencyPocketChangeEntry<T> entry || entry.Pocket != Pocket)
            return this;

        T added = entry.CurrencyChange.ChangeDelta;
        return this with
        {
            CurrencyChange = new CurrencyChange<T>(
                Money.Add(CurrencyChange.ChangeDelta, added), Money.Add(CurrencyChange.CurrentValue, added)),
        };
    }

    public void Animate(Vector3? fromPosition = null, float delay = 0)
    {
        var change = new CurrencyAnimatedChange<T>(CurrencyChange, fromPosition, delay);
        if (Pocket is not null && !Pocket.TryPerformCurrencyAnimatedChange(change))
            ApplyToDisplayValue();
    }
}
