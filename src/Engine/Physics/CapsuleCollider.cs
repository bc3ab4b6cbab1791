using System.Numerics;

namespace Engine.Physics;

/// <summary>One of an object's own directions, along which a capsule lies.</summary>
public enum Axis
{
    X,
    Y,
    Z,
}

/// <summary>A bar with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius
    {
        get;
        set
        {
            field = value;
            ShapeChanged();
        }
    } = .5f;

    /// <summary>With both ends.</summary>
    public float Height
    {
        get;
        set
        {
            field = value;
            ShapeChanged();
        }
    } = 2;

    /// <summary>The direction of its length.</summary>
    public Axis Axis
    {
        get;
        set
        {
            field = value;
            ShapeChanged();
        }
    } = Axis.Y;

    internal override Shape MakeShape()
    {
        var scale = Vector3.Abs(Transform.WorldScale);
        int along = (int)Axis;
        float radius = Radius * MathF.Max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
        var core = Vector3.Zero;
        core[along] = MathF.Max(0, Height * scale[along] / 2 - radius);
        return new Shape(Transform.ToWorld(Center), Transform.Rotation, core, radius);
    }
}
