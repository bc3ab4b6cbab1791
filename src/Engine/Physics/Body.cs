using System.Numerics;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>
/// Makes the colliders on its object and below it one thing that moves. Nothing but the game moves it, and a move takes
/// effect at once: several between two physics steps add up.
/// </summary>
public sealed class Body : Component
{
    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    public Quaternion Rotation
    {
        get => Transform.Rotation;
        set => Transform.Rotation = value;
    }
}
