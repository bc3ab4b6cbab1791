using Engine.Frames;

namespace Engine.Objects;

/// <summary>
/// A node of a scene: a place, components and children. Outside a scene a tree is inert: none of its hooks run until it
/// is put under an active parent or into a live scene.
/// </summary>
public sealed partial class SceneObject : IDestroyable
{
    private readonly List<Component> _components = [];
    private CancellationTokenSource? _life;
    private bool _activeSelf = true;
    private bool _isGoing;

    /// <summary>Whether its components have still to hear that it was switched on or off.</summary>
    private bool _hasNews;

    /// <param name="isRectangle">Whether its place is a canvas rectangle; null takes after the parent.</param>
    public SceneObject(string name, SceneObject? parent = null, bool? isRectangle = null)
    {
        Name = name;
        Transform = isRectangle ?? parent?.Transform is RectTransform ? new RectTransform(this) : new Transform(this);
        if (parent is null)
            return;

        Layer = parent.Layer;
        SetParent(parent, keepWorldPlace: false);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31; cameras and physics queries choose by it.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;

            int before = field;
            field = value;
            foreach (var component in _components)
                component.LayerChanged(before);
        }
    }

    public Transform Transform { get; }

    /// <summary>The place as a canvas rectangle; only for objects of a canvas.</summary>
    public RectTransform Rectangle =>
        Transform as RectTransform ?? throw new InvalidOperationException($"'{Path}' is not a canvas rectangle.");

    public bool IsDestroyed { get; private set; }

    public bool ActiveSelf => _activeSelf;

    /// <summary>Active itself, with all its parents, in a live scene.</summary>
    public bool IsActive { get; private set; }

    public IReadOnlyList<Component> Components => _components;

    internal List<Component> ComponentList => _components;

    /// <summary>The names from the root down: "/Canvas/Panel/Title".</summary>
    public string Path => Parent is null ? "/" + Name : Parent.Path + "/" + Name;

    /// <summary>Cancelled when the object is destroyed.</summary>
    public CancellationToken LifeToken
    {
        get
        {
            if (_life is null)
            {
                _life = new CancellationTokenSource();
                if (IsDestroyed)
                    _life.Cancel();
            }

            return _life.Token;
        }
    }

    public void SetActive(bool active)
    {
        if (_activeSelf == active || _isGoing || IsDestroyed)
            return;

        _activeSelf = active;
        RefreshActivity();
    }

    /// <summary>Adds a component whose fields are already set. On an active object it is created at once.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"'{Name}' was destroyed and takes no {typeof(T).Name}.");

        component.AttachTo(this);
        _components.Add(component);
        component.RefreshActivity();
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Destroys the object and everything below it at the end of the frame. Until then it exists.</summary>
    public void Destroy()
    {
        if (!IsDestroyed)
            GameLoop.Current.DestroyLater(this);
    }

    public void DestroyNow()
    {
        if (_isGoing || IsDestroyed)
            return;

        _isGoing = true;
        _activeSelf = false;
        RefreshActivity();
        DisposeTree();
        Leave();
    }

    internal void Forget(Component component) => _components.Remove(component);

    /// <summary>Brings the whole subtree in line with its parents: first all flags, then the hooks from the top down.</summary>
    internal void RefreshActivity()
    {
        bool active = _activeSelf && !IsDestroyed && (Parent is null ? Scene is { IsLive: true } : Parent.IsActive);
        if (active != IsActive)
        {
            MarkActive(active);
            Parent?.Transform.ChildrenChanged();
        }

        // Whoever is moved by a hook before its turn has lost its place in that walk, and is told here.
        if (_hasNews)
            TellComponents();
    }

    private void MarkActive(bool active)
    {
        IsActive = active;
        _hasNews = true;
        if (active)
            Transform.BecameActive();

        foreach (var child in _children)
        {
            bool childActive = active && child._activeSelf;
            if (child.IsActive != childActive)
                child.MarkActive(childActive);
        }
    }

    private void TellComponents()
    {
        _hasNews = false;
        TellEach(_components, static component => component.RefreshActivity());
        TellEach(_children, static child => child.TellComponents());
    }

    /// <summary>
    /// Hooks may add, move or destroy what is in the list. Whoever has been told does nothing the next time, so the walk begins
    /// anew when one has left its place: nobody behind it is passed over.
    /// </summary>
    private static void TellEach<T>(List<T> all, Action<T> tell) where T : class
    {
        for (int i = 0; i < all.Count; i++)
        {
            var one = all[i];
            tell(one);
            if (i >= all.Count || all[i] != one)
                i = -1;
        }
    }

    private void DisposeTree()
    {
        if (IsDestroyed)
            return;

        TellEach(_components, static component => component.DisposeNow());
        TellEach(_children, static child => child.DisposeTree());
        IsDestroyed = true;
        _life?.Cancel();
    }
}
