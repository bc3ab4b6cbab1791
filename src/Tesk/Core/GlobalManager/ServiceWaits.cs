namespace Tesk.Core.GlobalManager;

/// <summary>
/// What a root object still owes its callers: services that are not there yet, and calls for the next frame. What is
/// asked for while no root object lives is handed to the next one.
/// </summary>
internal sealed class ServiceWaits
{
    private readonly Dictionary<Type, PromiseCaster> _promises = [];
    private readonly Lock _callsGate = new();
    private List<Action> _oneTimeUpdateCallbacks = [];
    private List<Action> _runningCallbacks = [];

    public EOFCallbacks EndOfFrame { get; } = new();

    public PromiseCaster<T> Promise<T>() where T : class
    {
        if (_promises.TryGetValue(typeof(T), out var known))
            return (PromiseCaster<T>)known;

        var caster = new PromiseCaster<T>();
        _promises.Add(typeof(T), caster);
        return caster;
    }

    public void Cancel<T>(Action<T> callback) where T : class
    {
        if (_promises.TryGetValue(typeof(T), out var caster))
            ((PromiseCaster<T>)caster).TargetPromise.RemoveListener(callback);
    }

    /// <summary>Each wait is taken out before it is told, so that a listener can wait anew.</summary>
    public void Tell(Type key, object service)
    {
        if (_promises.Remove(key, out var caster))
            caster.Dispatch(service);
    }

    /// <summary>May be called on any thread.</summary>
    public void AddCall(Action callback)
    {
        lock (_callsGate)
            _oneTimeUpdateCallbacks.Add(callback);
    }

    public void RunCalls()
    {
        lock (_callsGate)
        {
            if (_oneTimeUpdateCallbacks.Count == 0)
                return;

            (_oneTimeUpdateCallbacks, _runningCallbacks) = (_runningCallbacks, _oneTimeUpdateCallbacks);
        }

        foreach (var callback in _runningCallbacks)
        {
            try
            {
                callback();
            }
            catch (Exception failure)
            {
                Debug.LogException(failure, callback.Target);
            }
        }

        _runningCallbacks.Clear();
    }
}
