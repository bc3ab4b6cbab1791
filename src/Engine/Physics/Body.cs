using System.Numerics;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>
/// Makes the colliders on its object and below it one thing that moves. Nothing but the game moves it, and a move takes
/// effect at once: several between two physics steps add up. While the picture is made, a body that moves in physics steps
/// stands between its last two places, since steps and frames do not keep pace.
/// </summary>
public sealed class Body : Component
{
    // Places below the parent: after the last two physics steps, and in the picture.
    private Vector3 _before;
    private Vector3 _after;
    private Vector3 _shown;

    private int _index;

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

    protected override void OnActivate()
    {
        _before = _after = Transform.LocalPosition;
        _index = PhysicsWorld.Bodies.Count;
        PhysicsWorld.Bodies.Add(this);
    }

    protected override void OnDeactivate()
    {
        GoBack();

        // The last one takes the place.
        var bodies = PhysicsWorld.Bodies;
        bodies[_index] = bodies[^1];
        bodies[_index]._index = _index;
        bodies.RemoveAt(bodies.Count - 1);
    }

    internal void EndStep()
    {
        _before = _after;
        _after = Transform.LocalPosition;
    }

    /// <param name="share">How much of the next step has passed.</param>
    internal void Show(float share)
    {
        // What the frame itself has moved is where it belongs.
        if (Transform.LocalPosition != _after)
            _before = _after = Transform.LocalPosition;

        if (_before != _after)
            Transform.LocalPosition = _shown = Vector3.Lerp(_before, _after, share);
    }

    internal void GoBack()
    {
        if (_before != _after && Transform.LocalPosition == _shown)
            Transform.LocalPosition = _after;
    }
}
