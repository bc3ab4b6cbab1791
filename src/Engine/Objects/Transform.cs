using System.Numerics;

namespace Engine.Objects;

/// <summary>Position, rotation and scale together.</summary>
public readonly record struct Place(Vector3 Position, Quaternion Rotation, Vector3 Scale);

/// <summary>Where a scene object stands. The world is left-handed: x right, y up, z away from the player.</summary>
public class Transform : IDestroyable
{
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Quaternion _rotation;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private Matrix4x4 _toLocal = Matrix4x4.Identity;
    private bool _isStale = true;
    private bool _isInverseStale = true;
    private bool _knowsRotation;

    /// <summary>Whether any child may know its place. One that nobody looks at costs its parent's moves nothing.</summary>
    private bool _isFreshBelow;

    private int _moves;

    internal Transform(SceneObject owner)
    {
        Object = owner;
    }

    public SceneObject Object { get; }

    public bool IsDestroyed => Object.IsDestroyed;

    public Transform? Parent => Object.Parent?.Transform;

    public virtual Vector3 LocalPosition
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value)
                return;

            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value)
                return;

            _localScale = value;
            MarkMoved();
        }
    }

    /// <summary>Rows are vectors: a point p goes to p * LocalToWorld.</summary>
    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (_isStale)
                Refresh();

            return _toWorld;
        }
    }

    /// <summary>Kept as well: the pointer asks all that a canvas shows, in each frame.</summary>
    public Matrix4x4 WorldToLocal
    {
        get
        {
            if (_isStale)
                Refresh();

            if (_isInverseStale)
                _toLocal = Matrix4x4.Invert(_toWorld, out var inverse) ? inverse : default;

            _isInverseStale = false;
            return _toLocal;
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is { } parent ? parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get
        {
            if (Parent is not { } parent)
                return _localRotation;

            // Kept as long as the place is: most ask for the way of things that stand, parents above all.
            if (_isStale || !_knowsRotation)
            {
                _rotation = Quaternion.Normalize(parent.Rotation * _localRotation);
                _knowsRotation = !_isStale;
            }

            return _rotation;
        }
        set => LocalRotation = Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * value : value;
    }

    /// <summary>The scales of all parents multiplied; exact while nothing between is rotated.</summary>
    public Vector3 WorldScale => Parent is { } parent ? parent.WorldScale * _localScale : _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>
    /// Grows whenever this object or one above it has moved. Each reader remembers the value that it saw last.
    /// </summary>
    public int MoveCount
    {
        get
        {
            if (_isStale)
                Refresh();

            return _moves;
        }
    }

    internal Place WorldPlace
    {
        get => new(Position, Rotation, WorldScale);
        set
        {
            Position = value.Position;
            Rotation = value.Rotation;
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(Share(value.Scale.X, above.X), Share(value.Scale.Y, above.Y), Share(value.Scale.Z, above.Z));
            MarkMoved();
        }
    }

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, LocalToWorld);

    public Vector3 ToLocal(Vector3 worldPoint) => Vector3.Transform(worldPoint, WorldToLocal);

    /// <summary>
    /// A stale place has only stale places below it, so a second move before anybody looked costs nothing.
    /// </summary>
    internal virtual void MarkMoved()
    {
        if (_isStale)
            return;

        _isStale = true;
        _moves++;
        WentStale();
        if (!_isFreshBelow)
            return;

        _isFreshBelow = false;
        foreach (var child in Object.ChildList)
            child.Transform.MarkMoved();
    }

    /// <summary>The first move since somebody looked.</summary>
    internal virtual void WentStale()
    {
    }

    internal virtual void ParentChanged() => MarkMoved();

    /// <summary>Children came, went, changed places or were switched on or off.</summary>
    internal virtual void ChildrenChanged()
    {
    }

    internal virtual void BecameActive()
    {
    }

    private static float Share(float whole, float part) => part == 0 ? 0 : whole / part;

    private void Refresh()
    {
        // Asking the parent first keeps the rule that a fresh place has only fresh ones above it.
        var parent = Parent;
        var above = parent?.LocalToWorld;
        parent?._isFreshBelow = true;

        var own = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        own.Translation = LocalPosition;
        _toWorld = above is { } matrix ? own * matrix : own;
        _isStale = false;
        _isInverseStale = true;
        _knowsRotation = false;
    }
}
