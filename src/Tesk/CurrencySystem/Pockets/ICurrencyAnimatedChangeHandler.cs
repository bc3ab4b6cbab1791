using System.Numerics;

namespace Tesk.CurrencySystem.Pockets;

/// <summary>Shows gains on their way to the balance.</summary>
public interface ICurrencyAnimatedChangeHandler;

public interface ICurrencyAnimatedChangeHandler<T> : ICurrencyAnimatedChangeHandler where T : struct, INumber<T>
{
    /// <returns>True when the handler takes the change over and moves the shown balance itself.</returns>
    bool TryHandleCurrencyAnimatedChange(ACurrencyPocket<T> currencyPocket, CurrencyAnimatedChange<T> change);
}

/// <summary>The first handler that accepts a change gets it: the shown balance must follow once.</summary>
internal sealed class AnimatedChangeHandlers
{
    private readonly List<ICurrencyAnimatedChangeHandler> _handlers = [];

    public void Add(ICurrencyAnimatedChangeHandler handler)
    {
        if (!_handlers.Contains(handler))
            _handlers.Add(handler);
    }

    public void Remove(ICurrencyAnimatedChangeHandler handler) => _handlers.Remove(handler);

    public void Clear() => _handlers.Clear();

    public bool TryHandle<T>(ACurrencyPocket<T> pocket, CurrencyAnimatedChange<T> change) where T : struct, INumber<T>
    {
        foreach (var handler in _handlers)
        {
            if (handler is ICurrencyAnimatedChangeHandler<T> fitting
                && fitting.TryHandleCurrencyAnimatedChange(pocket, change))
                return true;
        }

        return false;
    }
}
