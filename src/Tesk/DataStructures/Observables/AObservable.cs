namespace Tesk.DataStructures.Observables;

/// <summary>
/// Base of observable values. A handler that comes or goes during a change counts from the next one; one that throws
/// ends the round and reaches whoever set the value.
/// </summary>
public abstract class AObservable<T>(ValueChanged<T>? onValueChange = null) : IObservable<T>
{
    public event ValueChanged<T>? OnChange = onValueChange;

    public event Disposed<T>? OnDisposed;

    public T Value
    {
        get => GetValue();
        set
        {
            var previous = GetValue();
            if (SetValue(value))
                OnChange?.Invoke(value, previous);
        }
    }

    public bool IsDisposed { get; private set; }

    public static implicit operator T(AObservable<T> observable) => observable.GetValue();

    public void ForceNotify()
    {
        var value = GetValue();
        OnChange?.Invoke(value, value);
    }

    /// <summary>Tells and forgets all handlers and resets the value. The observable can still be used.</summary>
    public void Dispose()
    {
        OnDisposed?.Invoke(this);
        OnDisposed = null;
        OnChange = null;
        IsDisposed = true;
        Reset();
        GC.SuppressFinalize(this);
    }

    protected abstract T GetValue();

    /// <returns>Whether the change is to be told.</returns>
    protected abstract bool SetValue(T newValue);

    protected virtual void Reset() => SetValue(default!);
}
