namespace Tesk.DataStructures.Observables;

/// <summary>Hears the value that was set and the one before it.</summary>
public delegate void ValueChanged<in T>(T value, T previousValue);

/// <summary>Hears that an observable is about to forget all who listen to it.</summary>
public delegate void Disposed<T>(IObservable<T> observable);

/// <summary>Reads a value where it really lives, for an <see cref="ObservableProperty{T}"/>.</summary>
public delegate T Getter<out T>();

/// <summary>Writes a value where it really lives, for an <see cref="ObservableProperty{T}"/>.</summary>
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
