namespace Engine.Objects;

/// <summary>A set of object trees that come and go together. It is known by this object, never by its name.</summary>
public sealed class Scene
{
    internal Scene(string name)
    {
        Name = name;
    }

    public string Name { get; }

    /// <summary>True from the moment its objects were created until it is unloaded.</summary>
    public bool IsLive { get; private set; }

    /// <summary>The game time at which it was opened.</summary>
    public double StartTime { get; internal init; }

    public IReadOnlyList<SceneObject> Roots => RootList;

    internal List<SceneObject> RootList { get; } = [];

    public SceneObject Add(SceneObject root)
    {
        root.MoveTo(this, keepWorldPlace: false);
        return root;
    }

    public SceneObject Add(string name, bool isRectangle = false) => Add(new SceneObject(name, isRectangle: isRectangle));

    /// <summary>Wakes all objects. They were built before, so each finds the others in its first hook.</summary>
    internal void Start()
    {
        IsLive = true;
        foreach (var root in RootList.ToArray())
            root.RefreshActivity();
    }

    internal void Unload()
    {
        foreach (var root in RootList.ToArray())
            root.DestroyNow();

        IsLive = false;
    }
}
