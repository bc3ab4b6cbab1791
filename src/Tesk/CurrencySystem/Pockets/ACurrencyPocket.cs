using Tesk.CurrencySystem.Definitions;
using Tesk.Saving;

namespace Tesk.CurrencySystem.Pockets;

/// <summary>
/// The balance of one currency: the real one, which is saved, and the shown one, which follows when its coins have landed.
/// </summary>
public abstract class ACurrencyPocket(
    ABaseCurrencyDefinition definition, ACurrencyPocketSO pocketSO, ISaveObjectDirty saveObject) : IDisposable
{
    private protected readonly AnimatedChangeHandlers _animatedChangeHandlers = new();

    public ABaseCurrencyDefinition Definition => definition;

    public ACurrencyPocketSO PocketSO => pocketSO;

    /// <summary>The save that the balance is part of. The wallet marks it, not the pocket.</summary>
    public ISaveObjectDirty Saving => saveObject;

    public abstract ICurrencyAmount CurrencyAmount { get; }

    public abstract ICurrencyAmount DisplayCurrencyAmount { get; }

    public abstract IUpdateCurrencyDisplayValue SetToZero();

    /// <summary>Shows the real balance, also when coins are still under way.</summary>
    public abstract void SyncDisplayValue(bool dispatchChangeEvent);

    public void RegisterCurrencyAnimatedChangeHandler(ICurrencyAnimatedChangeHandler handler) =>
        _animatedChangeHandlers.Add(handler);

    public void UnregisterCurrencyAnimatedChangeHandler(ICurrencyAnimatedChangeHandler handler) =>
        _animatedChangeHandlers.Remove(handler);

    public virtual void Dispose()
    {
        _animatedChangeHandlers.Clear();
        GC.SuppressFinalize(this);
    }

    public override string ToString() => CurrencyAmount.ToString()!;

    /// <summary>Tells of every change without saying in which numbers the pocket counts.</summary>
    internal abstract void Relay(
        Action<ACurrencyPocket, ICurrencyChange> onChange, Action<ACurrencyPocket, ICurrencyChange> onDisplayChange);
}
