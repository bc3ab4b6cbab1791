using Tesk.DataStructures.PriorityCollections;

namespace Tesk.Utils.Callbacks;

/// <summary>Whether the moment of a <see cref="CallbackPromise"/> has come.</summary>
public enum CallbackPromiseState
{
    Pending = 0,
    Fulfilled = 1,
}

/// <summary>A moment that comes once. Callbacks run by priority; those that come later run at once.</summary>
public sealed class CallbackPromise
{
    private readonly PriorityList<CallbackWithPriority> _callbacks = [];

    public CallbackPromiseState State { get; set; }

    public void OnFulfilled(Action? callback, CallbackPriority priority) => OnFulfilled(callback, (int)priority);

    public void OnFulfilled(Action? callback, int priority)
    {
        if (State == CallbackPromiseState.Fulfilled)
            callback?.Invoke();
        else
            _callbacks.Add(new CallbackWithPriority(callback, priority));
    }

    /// <summary>A failure ends the round, and the moment has not come yet.</summary>
    public void DispatchCallbacks()
    {
        foreach (var callback in _callbacks)
            callback.Callback?.Invoke();

        State = CallbackPromiseState.Fulfilled;
    }

    public void Clear()
    {
        _callbacks.Clear();
        State = CallbackPromiseState.Pending;
    }
}
