using Engine.Signals;

namespace Tesk.Core.GlobalManager;

public abstract partial class AGame
{
    private static ServiceWaits _unclaimedWaits = new();

    // A root object that is not the first gets waits that nobody reaches; it removes itself when it wakes.
    private ServiceWaits _waits = new();

    private static ServiceWaits Waits => Live?._waits ?? _unclaimedWaits;

    /// <summary>A promise of the service; resolved already when it is there.</summary>
    public static IPromise<T> WhenService<T>() where T : class
    {
        if (_applicationIsQuitting)
            return new Promise<T>();

        if (Service<T>() is not { } service)
            return Waits.Promise<T>();

        var resolved = new Promise<T>();
        resolved.Dispatch(service);
        return resolved;
    }

    public static Task<T> WaitForService<T>() where T : class
    {
        var waiting = new TaskCompletionSource<T>();
        WhenService<T>().Then(waiting.SetResult);
        return waiting.Task;
    }

    /// <summary>Calls back once: at once, or when the service registers.</summary>
    public static void AddOnServiceCallback<T>(Action<T> callback) where T : class => WhenService<T>().Then(callback);

    public static void RemoveOnServiceCallback<T>(Action<T> callback) where T : class =>
        Waits.Promise<T>().RemoveListener(callback);
}
