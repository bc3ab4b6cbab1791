using Engine.Objects;
using Tesk.Core.GlobalManager;

namespace Entities.Pooling;

/// <summary>Hands its object over to a pool once the pools are loaded. For objects that a scene contains from the start.</summary>
public sealed class PreRuntimePoolItem : Component
{
    public required string _PoolName;

    /// <summary>What the object was built from.</summary>
    public required ITemplate _Template;

    /// <summary>Whether the object is hidden until the pool needs it.</summary>
    public bool _DespawnOnStart;

    /// <summary>Whether the object stays where it is in the scene.</summary>
    public bool _DoNotReparent;

    protected override void OnCreate() => AGame.AddOnServiceCallback<SpawnPoolRegistry>(AddToPool, LifetimeToken);

    private void AddToPool(SpawnPoolRegistry registry)
    {
        if (registry.TryGetPool(_PoolName, out var pool))
            pool.Add(Object, _Template, _DespawnOnStart, !_DoNotReparent);
        else
            Debug.LogError($"PreRuntimePoolItem Error ('{Object.Name}'): No pool with the name '{_PoolName}' exists!");
    }
}
