namespace Engine.Signals;

/// <summary>
/// The token of a period, such as while a window is open. Listeners that are added with it are removed when the period ends. The
/// token is only created if something needs it. Don't make a field of this type read-only: it would never change.
/// </summary>
public struct TokenSource
{
    private CancellationTokenSource? _period;

    /// <summary>The token of the current period, which starts when the last one has ended.</summary>
    public CancellationToken Token => (_period ??= new CancellationTokenSource()).Token;

    /// <param name="isOpen">Whether the period has started. If not, the token is already cancelled.</param>
    public CancellationToken GetToken(bool isOpen) => isOpen ? Token : new CancellationToken(canceled: true);

    /// <summary>Ends the period and starts the next one, for example because a view now shows something else.</summary>
    /// <param name="owner">Also ends the new period. Usually the token of the component that listens.</param>
    public CancellationToken Restart(CancellationToken owner)
    {
        End();
        if (owner.IsCancellationRequested)
            return owner;

        _period = CancellationTokenSource.CreateLinkedTokenSource(owner);
        return _period.Token;
    }

    public void End()
    {
        // Clear it first: code that is notified of the end may start the next period.
        var ended = _period;
        _period = null;
        ended?.Cancel();

        // Otherwise, the owner's token would keep the ended one in memory.
        ended?.Dispose();
    }
}
