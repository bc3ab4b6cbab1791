using Tesk.Core.Delegates;

namespace Tesk.Core.Events;

/// <summary>Lets weak events with different kinds of listeners lie in one table.</summary>
public abstract class ABaseWeakEvent;

/// <summary>Listeners that nobody has to unregister: an event does not keep their objects alive. Lambdas are refused.</summary>
public abstract class ABaseWeakEvent<TDelegate> : ABaseWeakEvent where TDelegate : Delegate
{
    private readonly List<WeakDelegate<TDelegate>> _handlers = [];

    /// <summary>Counts also those whose objects are gone and that were not cleared away yet.</summary>
    public int ListenerCount
    {
        get
        {
            lock (_handlers)
                return _handlers.Count;
        }
    }

    public int LiveListenerCount
    {
        get
        {
            lock (_handlers)
            {
                RemoveDead();
                return _handlers.Count;
            }
        }
    }

    /// <summary>A handler registered twice is called twice.</summary>
    public void Register(TDelegate handler)
    {
        lock (_handlers)
        {
            RemoveDead();
            _handlers.Add(new WeakDelegate<TDelegate>(handler));
        }
    }

    /// <summary>False when the handler was there already.</summary>
    public bool RegisterUnique(TDelegate handler)
    {
        lock (_handlers)
        {
            RemoveDead();
            if (_handlers.Exists(known => known.IsSameAs(handler)))
                return false;

            _handlers.Add(new WeakDelegate<TDelegate>(handler));
            return true;
        }
    }

    public void Unregister(TDelegate? handler)
    {
        lock (_handlers)
            _handlers.RemoveAll(known => known.IsSameAs(handler));
    }

    public void UnregisterAll()
    {
        lock (_handlers)
            _handlers.Clear();
    }

    /// <summary>The listeners to call, the newest first. The copy keeps their objects alive until the last was called.</summary>
    protected List<TDelegate> CopyDelegates()
    {
        lock (_handlers)
        {
            List<TDelegate> living = [];
            for (int i = _handlers.Count - 1; i >= 0; i--)
            {
                if (_handlers[i].TryGet() is { } callback)
                    living.Add(callback);
                else
                    _handlers.RemoveAt(i);
            }

            return living;
        }
    }

    private void RemoveDead() => _handlers.RemoveAll(static handler => !handler.IsAlive);
}
