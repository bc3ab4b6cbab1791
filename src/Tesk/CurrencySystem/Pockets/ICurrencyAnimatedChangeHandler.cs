using System.Numerics;

namespace Tesk.CurrencySystem.Pockets;

/// <param name="Change">Negative for spending.</param>
/// <param name="FromPosition">Where the coins start, on the top canvas; null for nowhere in particular.</param>
/// <param name="Delay">Seconds before they start.</param>
public readonly record struct CurrencyAnimatedChange(ICurrencyAmount Change, Vector3? FromPosition, float Delay);

/// <summary>Shows gains on their way to the balance.</summary>
public interface ICurrencyAnimatedChangeHandler
{
    /// <returns>True when the handler takes the change over and moves the shown balance itself.</returns>
    bool TryHandleCurrencyAnimatedChange(ACurrencyPocket currencyPocket, CurrencyAnimatedChange change);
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

    public bool TryHandle(ACurrencyPocket pocket, CurrencyAnimatedChange change) =>
        _handlers.Exists(handler => handler.TryHandleCurrencyAnimatedChange(pocket, change));
}
