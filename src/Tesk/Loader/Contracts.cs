using Engine.Signals;
using Tesk.Core;

namespace Tesk.Loader;

/// <summary>Marks everything that the loader deals with.</summary>
public interface ILoadInterface;

/// <summary>Work that has to be done before the game may start.</summary>
public interface ILoadable : ILoadInterface
{
    /// <param name="progressCallback">Takes 0 to 1, any number of times.</param>
    Task Load(Action<float> progressCallback);
}

/// <summary>Relies on services that have to load before it.</summary>
public interface IDependencyOwner : ILoadInterface
{
    /// <summary>The service types that must have loaded before; the load items have to be ordered accordingly.</summary>
    IEnumerable<Type> GetDependencies();
}

/// <summary>Loads what does not load itself, so that others can name that as needed.</summary>
public interface IDependencyRepresentative : ILoadInterface
{
    IEnumerable<Type> GetRepresentedTypes();
}

/// <summary>Brings the player to the first screen when everything has loaded.</summary>
public interface ILoadFinalizer : ILoadInterface
{
    /// <returns>False when it did not apply.</returns>
    Task<bool> TryFinalizeLoad();
}

/// <summary>The running loader.</summary>
public interface IGameLoader : IService
{
    Signal LoadCompletedSignal { get; }

    /// <summary>After the first screen is up.</summary>
    Signal LoadFinalizedSignal { get; }
}
