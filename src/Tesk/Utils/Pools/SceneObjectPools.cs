using Engine.Objects;

namespace Tesk.Utils.Pools;

/// <summary>Pools by the id of what is in them.</summary>
public sealed class SceneObjectPools
{
    private readonly List<PooledObjects> _pools = [];

    /// <returns>Null when the id has a pool already.</returns>
    public PooledObjects? CreatePool(
        string objectID, ITemplate template, int capacity = 0, bool instantiate = false, Transform? initialParent = null)
    {
        ArgumentNullException.ThrowIfNull(template);
        var pool = new PooledObjects();
        if (!CreatePool(objectID, pool))
            return null;

        pool.Initialize(objectID, template, capacity, instantiate, initialParent);
        return pool;
    }

    /// <summary>Takes in a pool that is initialized, or will be, under the same id.</summary>
    public bool CreatePool(string objectID, PooledObjects pooledObjects)
    {
        if (GetPool(objectID) is not null)
            return false;

        _pools.Add(pooledObjects);
        return true;
    }

    public PooledObjects? GetPool(string objectID) => _pools.Find(pool => pool.ObjectID == objectID);

    public void DestroyPool(string objectID)
    {
        if (GetPool(objectID) is not { } pool)
            return;

        pool.Destroy();
        _pools.Remove(pool);
    }

    public void DestroyAllPools()
    {
        foreach (var pool in _pools)
            pool.Destroy();

        _pools.Clear();
    }
}
