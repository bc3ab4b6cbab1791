namespace Tesk.Core.GlobalManager;

/// <summary>Callbacks that run once at the end of the frame. One added while they run waits for the next end.</summary>
internal sealed class EOFCallbacks : AEndOfFrameHandler
{
    private List<Action> _currentEOFActions = [];
    private List<Action> _nextEOFActions = [];

    public EOFCallbacks() => EndOfFrameCallbackEnabled = false;

    public void AddOnce(Action action)
    {
        if (_nextEOFActions.Contains(action))
            return;

        _nextEOFActions.Add(action);
        EndOfFrameCallbackEnabled = true;
    }

    public bool Remove(Action action)
    {
        bool removed = _nextEOFActions.Remove(action);
        EndOfFrameCallbackEnabled = _nextEOFActions.Count > 0;
        return removed;
    }

    public bool Contains(Action action) => _nextEOFActions.Contains(action);

    public override void OnEndOfFrame()
    {
        (_currentEOFActions, _nextEOFActions) = (_nextEOFActions, _currentEOFActions);
        foreach (var action in _currentEOFActions)
            Guard.Call(action);

        _currentEOFActions.Clear();
        EndOfFrameCallbackEnabled = _nextEOFActions.Count > 0;
    }
}
