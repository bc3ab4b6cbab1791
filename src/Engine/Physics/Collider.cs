using System.Numerics;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>A shape that others can touch and queries can find. Nothing bounces off it.</summary>
public abstract class Collider : Component
{
    /// <summary>A collider that was scaled flat still has this much to it.</summary>
    protected const float MIN_THICKNESS = .01f;

    private Shape _shape;
    private int _seenMoves = -1;

    /// <summary>The middle of the shape, in the object's own space.</summary>
    public Vector3 Center
    {
        get;
        set
        {
            field = value;
            ShapeChanged();
        }
    }

    /// <summary>Two colliders notice each other when one of them is a trigger.</summary>
    public bool IsTrigger { get; set; } = true;

    /// <summary>The body that this collider is a part of.</summary>
    public Body? Body => Object.FindAbove<Body>(includeInactive: true);

    /// <summary>Grows in the order of creation; results are given in it.</summary>
    internal int Order { get; private set; }

    /// <summary>New for each time that the collider is switched on, which ends all older contacts.</summary>
    internal int ActivityId { get; private set; }

    internal ref readonly Shape Shape
    {
        get
        {
            int moves = Transform.MoveCount;
            if (_seenMoves != moves)
            {
                _shape = MakeShape();
                _seenMoves = moves;
            }

            return ref _shape;
        }
    }

    /// <summary>The point of the collider that is nearest to another one; a point inside is its own nearest.</summary>
    public Vector3 ClosestPoint(Vector3 point) => Shape.ClosestPoint(point);

    internal abstract Shape MakeShape();

    internal void ShapeChanged() => _seenMoves = -1;

    internal override void LayerChanged(int before)
    {
        if (PhysicsWorld.Remove(this, before))
            PhysicsWorld.Insert(this);
    }

    protected override void OnCreate() => Order = PhysicsWorld.NextOrder();

    protected override void OnActivate() => ActivityId = PhysicsWorld.Add(this);

    protected override void OnDeactivate() => PhysicsWorld.Remove(this, Object.Layer);
}
