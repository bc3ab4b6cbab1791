using Engine.Signals;

namespace Tesk.Core.GlobalManager;

/// <summary>A promise of a service whose type is only known to those who wait.</summary>
public abstract class PromiseCaster
{
    /// <returns>False when the object is not what was promised.</returns>
    public abstract bool Dispatch(object service);
}

public sealed class PromiseCaster<T> : PromiseCaster where T : class
{
    public Promise<T> TargetPromise { get; } = new();

    public override bool Dispatch(object service)
    {
        if (service is not T found)
            return false;

        TargetPromise.Dispatch(found);
        return true;
    }
}
