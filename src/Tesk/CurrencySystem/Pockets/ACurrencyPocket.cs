using Engine.Signals;
using Tesk.CurrencySystem.Definitions;
using Tesk.Saving;

namespace Tesk.CurrencySystem.Pockets;

/// <summary>
/// The balance of one currency: the real one, which is saved, and the shown one, which follows when its coins have
/// landed.
/// </summary>
public abstract class ACurrencyPocket(
    ABaseCurrencyDefinition definition, ACurrencyPocketSO pocketSO, ISaveObjectDirty saveObject) : IDisposable
{
    private readonly AnimatedChangeHandlers _animatedChangeHandlers = new();

    /// <summary>By how much the real balance changed.</summary>
    public Signal<ACurrencyPocket, ICurrencyAmount> SignalOnCurrencyChange { get; } = new();

    /// <summary>By how much the shown balance changed.</summary>
    public Signal<ACurrencyPocket, ICurrencyAmount> SignalOnCurrencyDisplayValueChange { get; } = new();

    public ABaseCurrencyDefinition Definition => definition;

    public ACurrencyPocketSO PocketSO => pocketSO;

    /// <summary>The save that the balance is part of. The wallet marks it, not the pocket.</summary>
    public ISaveObjectDirty Saving => saveObject;

    public abstract ICurrencyAmount CurrencyAmount { get; }

    public abstract ICurrencyAmount DisplayCurrencyAmount { get; }

    public abstract IUpdateCurrencyDisplayValue SetToZero();

    /// <summary>For coins that have landed.</summary>
    public abstract void AddDisplayValue(ICurrencyAmount amount);

    /// <summary>Shows the real balance, also when coins are still under way.</summary>
    public abstract void SyncDisplayValue(bool dispatchChangeEvent);

    public void RegisterCurrencyAnimatedChangeHandler(ICurrencyAnimatedChangeHandler handler) =>
        _animatedChangeHandlers.Add(handler);

    public void UnregisterCurrencyAnimatedChangeHandler(ICurrencyAnimatedChangeHandler handler) =>
        _animatedChangeHandlers.Remove(handler);

    /// <returns>False when nobody animates the change; the caller then applies it.</returns>
    public bool TryPerformCurrencyAnimatedChange(CurrencyAnimatedChange change) =>
        _animatedChangeHandlers.TryHandle(this, change);

    public virtual void Dispose()
    {
        _animatedChangeHandlers.Clear();
        SignalOnCurrencyChange.RemoveAllListeners();
        SignalOnCurrencyDisplayValueChange.RemoveAllListeners();
        GC.SuppressFinalize(this);
    }

    public override string ToString() => CurrencyAmount.ToString()!;
}
