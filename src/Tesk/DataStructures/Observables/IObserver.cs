using System.Diagnostics.CodeAnalysis;

namespace Tesk.DataStructures.Observables;

/// <summary>Follows one observable at a time without keeping it alive.</summary>
public interface IObserver<T> : IDisposable
{
    bool TryGetObservedValue([MaybeNullWhen(false)] out T value);

    bool TrySetObservedValue(T value);

    /// <summary>Ends the last observation first; null observes nothing. The current value is not told.</summary>
    void Observe(IObservable<T>? observable);

    void StopObserving();
}
