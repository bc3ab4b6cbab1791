namespace Engine.Objects;

/// <summary>Where the object hangs, and among which others.</summary>
public sealed partial class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private Scene? _scene;

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    /// <summary>The same list for the engine's walks, which allocate nothing.</summary>
    internal List<SceneObject> ChildList => _children;

    /// <summary>The scene that the root of this tree stands in; null for an inert tree.</summary>
    public Scene? Scene => Parent is null ? _scene : Parent.Scene;

    public SceneObject Root => Parent is null ? this : Parent.Root;

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings)
                return;

            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.Transform.ChildrenChanged();
        }
    }

    private List<SceneObject>? Siblings => Parent?._children ?? _scene?.RootList;

    /// <summary>Puts the object under another one, or to the roots of its scene when the parent is null.</summary>
    /// <param name="keepWorldPlace">False keeps the place relative to the parent.</param>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = true)
    {
        if (parent == Parent && (parent is not null || _scene is not null))
            return;

        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"'{Name}' cannot stand below itself.");
        }

        ChangePlace(parent, parent is null ? Scene : null, keepWorldPlace);
    }

    /// <summary>Puts the object among the roots of a scene.</summary>
    public void MoveTo(Scene scene, bool keepWorldPlace = true)
    {
        if (Parent is null && _scene == scene)
            return;

        ChangePlace(null, scene, keepWorldPlace);
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public void MoveToBack() => SiblingIndex = 0;

    public bool IsBelow(SceneObject other) => Parent is not null && (Parent == other || Parent.IsBelow(other));

    private void ChangePlace(SceneObject? parent, Scene? scene, bool keepWorldPlace)
    {
        for (int i = 0; i < _components.Count; i++)
            _components[i].TellBeforeParentChange();

        var place = keepWorldPlace ? Transform.WorldPlace : default;
        Leave();
        Parent = parent;
        _scene = scene;
        Siblings?.Add(this);
        Transform.ParentChanged();
        if (keepWorldPlace)
            Transform.WorldPlace = place;

        Parent?.Transform.ChildrenChanged();
        RefreshActivity();
        TellParentChanged();
    }

    private void TellParentChanged()
    {
        for (int i = 0; i < _components.Count; i++)
            _components[i].TellParentChanged();

        for (int i = 0; i < _children.Count; i++)
            _children[i].TellParentChanged();
    }

    private void Leave()
    {
        if (Siblings is { } siblings)
            LeaveList(siblings);

        Parent?.Transform.ChildrenChanged();
        Parent = null;
        _scene = null;
    }

    /// <summary>Of many siblings, as shots are, the first to come is mostly the first to go.</summary>
    private void LeaveList(List<SceneObject> siblings)
    {
        int place = 0;
        while (place < siblings.Count && !ReferenceEquals(siblings[place], this))
            place++;

        if (place < siblings.Count)
            siblings.RemoveAt(place);
    }
}
