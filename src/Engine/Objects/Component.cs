using System.Collections;
using Engine.Frames;

namespace Engine.Objects;

/// <summary>
/// Behaviour of one scene object. Set the authored fields before the object becomes active: <see cref="OnCreate"/>
/// reads them.
/// </summary>
public abstract class Component : IDestroyable
{
    private bool _enabled = true;
    private bool _isCreated;
    private bool _isOn;

    /// <summary>Nothing switches it on again.</summary>
    private bool _isGoing;

    private SceneObject? _object;

    // Asked for so often that the way over the object counts.
    private Transform? _transform;

    public SceneObject Object => _object ?? throw NotAdded();

    public Transform Transform => _transform ?? throw NotAdded();

    public bool IsAttached => _object is not null;

    public bool IsDestroyed { get; private set; }

    /// <summary>The component's own switch. It works only while the object is active.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            RefreshActivity();
        }
    }

    public bool IsActiveAndEnabled => _enabled && _object is { IsActive: true };

    /// <summary>Cancelled when the object is destroyed.</summary>
    public CancellationToken LifeToken => Object.LifeToken;

    internal bool HasStarted { get; private set; }

    /// <summary>Places in the loop's hook lists, -1 outside of them.</summary>
    internal int[]? HookPlaces { get; set; }

    internal List<Routine>? Routines { get; set; }

    /// <summary>The first component of a class or interface on the same object.</summary>
    public T? Find<T>() where T : class => Object.Find<T>();

    /// <summary>Runs the routine at once up to its first wait. It ends when this component or its object goes inactive.</summary>
    public Routine StartRoutine(IEnumerator steps) => GameLoop.Current.Routines.Start(this, steps);

    public void StopRoutines()
    {
        if (Routines is null)
            return;

        foreach (var routine in Routines.ToArray())
            routine.Stop();
    }

    /// <summary>Removes this component at the end of the frame; the object stays.</summary>
    public void Destroy() => GameLoop.Current.DestroyLater(this);

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;

        _enabled = false;
        DisposeNow();
        _object?.Forget(this);
    }

    /// <summary>Once, when the object first becomes active, also while the component is disabled.</summary>
    protected virtual void OnCreate()
    {
    }

    protected virtual void OnActivate()
    {
    }

    /// <summary>Once, before the first frame, after every object of the scene was created.</summary>
    protected virtual void OnStart()
    {
    }

    protected virtual void OnPhysicsStep()
    {
    }

    protected virtual void OnFrame()
    {
    }

    protected virtual void OnLateFrame()
    {
    }

    /// <summary>The object already reports that it is inactive.</summary>
    protected virtual void OnDeactivate()
    {
    }

    /// <summary>Only for what was created.</summary>
    protected virtual void OnDispose()
    {
    }

    protected virtual void OnBeforeParentChange()
    {
    }

    /// <summary>This object or one above it was put under another parent.</summary>
    protected virtual void OnParentChanged()
    {
    }

    protected virtual void OnRectangleChanged()
    {
    }

    protected virtual void OnApplicationPause(bool isPaused)
    {
    }

    protected virtual void OnApplicationFocus(bool hasFocus)
    {
    }

    protected virtual void OnApplicationQuit()
    {
    }

    // The engine's way to the hooks, which stay closed to everybody else.
    internal static void CallPhysicsStep(Component component) => component.OnPhysicsStep();

    internal static void CallFrame(Component component) => component.OnFrame();

    internal static void CallLateFrame(Component component) => component.OnLateFrame();

    internal virtual void LayerChanged(int before)
    {
    }

    internal void TellBeforeParentChange() => OnBeforeParentChange();

    internal void TellParentChanged() => OnParentChanged();

    internal void TellRectangleChanged() => OnRectangleChanged();

    internal void TellPause(bool isPaused) => OnApplicationPause(isPaused);

    internal void TellFocus(bool hasFocus) => OnApplicationFocus(hasFocus);

    internal void TellQuit() => OnApplicationQuit();

    internal void AttachTo(SceneObject owner)
    {
        if (_object is not null)
            throw new InvalidOperationException($"{GetType().Name} already belongs to '{_object.Name}'.");

        _object = owner;
        _transform = owner.Transform;
    }

    internal void RefreshActivity()
    {
        if (IsDestroyed || _object is null)
            return;

        if (_object.IsActive && !_isCreated && !_isGoing)
        {
            _isCreated = true;
            GameLoop.Current.Guard(this, static component => component.OnCreate());
        }

        bool shouldBeOn = IsActiveAndEnabled && !_isGoing;
        if (shouldBeOn == _isOn)
            return;

        _isOn = shouldBeOn;
        if (shouldBeOn)
            TurnOn();
        else
            TurnOff();
    }

    internal void Start()
    {
        if (!_isOn || HasStarted)
            return;

        HasStarted = true;
        GameLoop.Current.Guard(this, static component => component.OnStart());
        if (_isOn)
            GameLoop.Current.AddHooks(this);
    }

    internal void DisposeNow()
    {
        if (_isGoing)
            return;

        _isGoing = true;
        RefreshActivity();
        if (_isCreated)
            GameLoop.Current.Guard(this, static component => component.OnDispose());

        IsDestroyed = true;
    }

    private InvalidOperationException NotAdded() => new($"{GetType().Name} was not added to a scene object yet.");

    private void TurnOn()
    {
        var loop = GameLoop.Current;
        loop.Guard(this, static component => component.OnActivate());
        if (!_isOn)
            return;

        if (HasStarted)
            loop.AddHooks(this);
        else
            loop.StartLater(this);
    }

    private void TurnOff()
    {
        var loop = GameLoop.Current;
        loop.RemoveHooks(this);
        StopRoutines();
        loop.Guard(this, static component => component.OnDeactivate());
    }
}
