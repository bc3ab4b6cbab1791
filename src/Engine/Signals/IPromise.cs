namespace Engine.Signals;

/// <summary>Whether a promise is still open, and how it ended.</summary>
public enum PromiseState
{
    Pending,
    Fulfilled,
    Failed,
}

/// <summary>What every promise can do whatever its values.</summary>
public interface IBasePromise
{
    PromiseState State { get; }

    /// <summary>The listeners that wait for the values; others don't count.</summary>
    int ListenerCount { get; }

    IBasePromise Progress(Action<float> listener);

    /// <summary>Calls back at once when the promise has failed already.</summary>
    IBasePromise Fail(Action<Exception> listener);

    /// <summary>Calls back after the others, however the promise ends; at once when it has ended.</summary>
    IBasePromise Finally(Action listener);

    void ReportProgress(float progress);

    void ReportFail(Exception failure);

    void RemoveAllListeners();

    void RemoveProgressListeners();

    void RemoveFailListeners();
}

/// <summary>Something that happens once: listeners that come later are called at once.</summary>
public interface IPromise : IBasePromise
{
    IPromise Then(Action listener);

    void Dispatch();

    void RemoveListener(Action listener);
}

/// <summary>A promise that brings a value, also to those who ask when it has long been there.</summary>
public interface IPromise<T> : IBasePromise
{
    IPromise<T> Then(Action<T> listener);

    /// <summary>Only the first call counts: a promise keeps its value.</summary>
    void Dispatch(T value);

    void RemoveListener(Action<T> listener);
}

public interface IPromise<T, U> : IBasePromise
{
    IPromise<T, U> Then(Action<T, U> listener);

    void Dispatch(T value1, U value2);

    void RemoveListener(Action<T, U> listener);
}

public interface IPromise<T, U, V> : IBasePromise
{
    IPromise<T, U, V> Then(Action<T, U, V> listener);

    void Dispatch(T value1, U value2, V value3);

    void RemoveListener(Action<T, U, V> listener);
}

public interface IPromise<T, U, V, W> : IBasePromise
{
    IPromise<T, U, V, W> Then(Action<T, U, V, W> listener);

    void Dispatch(T value1, U value2, V value3, W value4);

    void RemoveListener(Action<T, U, V, W> listener);
}
