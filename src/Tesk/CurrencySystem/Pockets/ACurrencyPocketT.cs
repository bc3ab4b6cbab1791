using System.Numerics;
using Engine.Signals;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Utils;
using Tesk.Saving;

namespace Tesk.CurrencySystem.Pockets;

public abstract class ACurrencyPocket<T>(
    ACurrencyDefinition<T> definition, ACurrencyPocketSO<T> pocketSO, ISaveObjectDirty saveObject)
    : ACurrencyPocket(definition, pocketSO, saveObject) where T : struct, INumber<T>
{
    // Kept beyond the range of the balance: changes under way may lead back into it.
    private double _displayValue;

    public Signal<ACurrencyPocket<T>, CurrencyChange<T>> SignalOnCurrencyChange { get; } = new();

    public Signal<ACurrencyPocket<T>, CurrencyChange<T>> SignalOnCurrencyDisplayValueChange { get; } = new();

    public T Value => pocketSO.Value;

    public T DisplayValue
    {
        get => Money.FromDouble<T>(_displayValue);
        set => SetDisplayValue(value);
    }

    public override ICurrencyAmount CurrencyAmount => new CurrencyAmount<T>(Definition, Value);

    public override ICurrencyAmount DisplayCurrencyAmount => new CurrencyAmount<T>(Definition, DisplayValue);

    /// <summary>Changes the real balance; the shown one waits until the returned entry is applied.</summary>
    public CurrencyPocketChangeEntry<T> Add(T value) => Set(Money.Add(Value, value));

    /// <summary>As <see cref="Add"/>. The balance may fall below zero: who must not overdraw asks first.</summary>
    public CurrencyPocketChangeEntry<T> Subtract(T value) => Set(Money.Subtract(Value, value));

    /// <inheritdoc cref="Add"/>
    public CurrencyPocketChangeEntry<T> Set(T value)
    {
        if (T.IsNaN(value))
        {
            Debug.LogError($"[{GetType().Name}] '{Definition.UniqueID}' cannot become {value}.");
            return default;
        }

        var change = Money.Subtract(value, Value);
        pocketSO.Value = value;
        return DispatchChange(change);
    }

    public override IUpdateCurrencyDisplayValue SetToZero() => Set(T.Zero);

    /// <summary>An entry that moves the shown balance only.</summary>
    public CurrencyPocketChangeEntry<T> GetFakeChangeEntry(T changeDelta, T newValue) =>
        new(new CurrencyChange<T>(changeDelta, newValue), this);

    public void SetDisplayValue(T value) => Show(Money.ToDouble(value));

    public T ApplyChangeToDisplayValue(CurrencyChange<T> change) => AddDisplayValue(change.ChangeDelta);

    public T AddDisplayValue(T value)
    {
        Show(_displayValue + Money.ToDouble(value));
        return DisplayValue;
    }

    /// <summary>Nobody is told.</summary>
    public T SubtractDisplayValueWithoutAnimation(T value)
    {
        _displayValue -= Money.ToDouble(value);
        return DisplayValue;
    }

    public override void SyncDisplayValue(bool dispatchChangeEvent)
    {
        if (dispatchChangeEvent)
            SetDisplayValue(Value);
        else
            _displayValue = Money.ToDouble(Value);
    }

    /// <returns>False when nobody animates the change; the caller then applies it.</returns>
    public bool TryPerformCurrencyAnimatedChange(CurrencyAnimatedChange<T> change) =>
        _animatedChangeHandlers.TryHandle(this, change);

    public override void Dispose()
    {
        SignalOnCurrencyChange.RemoveAllListeners();
        SignalOnCurrencyDisplayValueChange.RemoveAllListeners();
        base.Dispose();
    }

    internal override void Relay(
        Action<ACurrencyPocket, ICurrencyChange> onChange, Action<ACurrencyPocket, ICurrencyChange> onDisplayChange)
    {
        SignalOnCurrencyChange.AddListener((pocket, change) => onChange(pocket, change));
        SignalOnCurrencyDisplayValueChange.AddListener((pocket, change) => onDisplayChange(pocket, change));
    }

    protected virtual CurrencyPocketChangeEntry<T> DispatchChange(T changeDelta)
    {
        var change = new CurrencyChange<T>(changeDelta, DisplayValue);
        SignalOnCurrencyChange.Dispatch(this, change);
        return new CurrencyPocketChangeEntry<T>(change, this);
    }

    private void Show(double value)
    {
        T previous = DisplayValue;
        _displayValue = value;
        var change = new CurrencyChange<T>(Money.Subtract(DisplayValue, previous), DisplayValue);
        SignalOnCurrencyDisplayValueChange.Dispatch(this, change);
    }
}

public class CurrencyPocketInt(CurrencyDefinitionInt definition, CurrencyPocketIntSO pocketSO, ISaveObjectDirty saveObject)
    : ACurrencyPocket<int>(definition, pocketSO, saveObject);

public sealed class CurrencyPocketDouble(
    CurrencyDefinitionDouble definition, CurrencyPocketDoubleSO pocketSO, ISaveObjectDirty saveObject)
    : ACurrencyPocket<double>(definition, pocketSO, saveObject);
