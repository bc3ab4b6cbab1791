using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Objects;
using Engine.Physics;
using Engine.Signals;
using Entities.Level.Units;

namespace Entities.Level.Attacks;

/// <summary>Finds what can be hit.</summary>
public static class CombatUtility
{
    private static readonly List<Collider> Found = [];

    /// <summary>Each thing once, however many colliders it has, in a list that the caller keeps.</summary>
    public static void GetTargetsInRange(Vector3 position, float range, int targetMask, List<IDamageable> targets)
    {
        targets.Clear();
        PhysicsWorld.OverlapSphere(position, range, targetMask, Found);
        foreach (var collider in Found)
        {
            if (collider.Find<IDamageable>() is { } target && !targets.Contains(target))
                targets.Add(target);
        }

        Found.Clear();
    }

    /// <summary>Looks at the collider's own object, then at the body that it is part of.</summary>
    public static bool TryGetDamageableFromCollider(Collider collider, [NotNullWhen(true)] out IDamageable? damageable)
    {
        damageable = collider.Find<IDamageable>() ?? collider.Body?.Find<IDamageable>();
        return damageable is not null;
    }
}

/// <summary>Tells of the colliders that come into its own and go out.</summary>
public sealed class ColliderEventPropagator : Component, ITriggerListener
{
    private readonly List<Collider> _colliders = [];

    public IReadOnlyList<Collider> CurrentColliders => _colliders;

    public Signal<Collider> ColliderEntered { get; } = new();

    public Signal<Collider> ColliderExited { get; } = new();

    public void OnTriggerEnter(Collider other)
    {
        _colliders.Add(other);
        ColliderEntered.Dispatch(other);
    }

    public void OnTriggerExit(Collider other)
    {
        if (_colliders.Remove(other))
            ColliderExited.Dispatch(other);
    }
}
