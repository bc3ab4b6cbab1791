using Engine.Signals;
using Tesk.Core.Promises;

namespace Tesk.Core.GlobalManager;

/// <summary>A promise of a service whose type is only known to those who wait.</summary>
public abstract class PromiseCaster
{
    /// <returns>False when the object is not what was promised.</returns>
    public abstract bool Dispatch(object service);
}

/// <summary>Keeps the promise only with a service of the promised type.</summary>
public abstract class APromiseCaster<T>(IPromise<T> promise) : PromiseCaster where T : class
{
    public IPromise<T> TargetPromise => promise;

    public override bool Dispatch(object service)
    {
        if (service is not T found)
            return false;

        promise.Dispatch(found);
        return true;
    }
}

/// <summary>Keeps waiting objects alive until the service comes.</summary>
public sealed class PromiseCaster<T>() : APromiseCaster<T>(new Promise<T>()) where T : class;

/// <summary>Does not keep waiting objects alive, and passes over those that are gone when the service comes.</summary>
public sealed class WeakPromiseCaster<T>() : APromiseCaster<T>(new WeakPromise<T>()) where T : class;
