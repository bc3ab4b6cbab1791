namespace Tesk.DataStructures.Observables;

public delegate void ValueChanged<in T>(T value, T previousValue);

public delegate void Disposed<T>(IObservable<T> observable);

public delegate T Getter<out T>();

public delegate void Setter<in T>(T newValue);

/// <summary>A value that tells when it is set.</summary>
public interface IObservable<T> : IDisposable
{
    event ValueChanged<T>? OnChange;

    event Disposed<T>? OnDisposed;

    T Value { get; set; }

    bool IsDisposed { get; }

    /// <summary>Tells the value as if it had just been set.</summary>
    void ForceNotify();
}
