using Engine.Frames;
using Engine.Objects;
using Tesk.Core.GlobalManager;

namespace Tesk.Utils;

/// <summary>A component of which one lives across all scenes, made when it is first asked for.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    private const string PREFIX = "(singleton) ";

    private static T? _instance;
    private static bool _applicationIsQuitting;
    private bool _isTemporarilyDestroyed;

    static Singleton() => GameLoop.Ended += () => (_instance, _applicationIsQuitting) = (null, false);

    /// <summary>Null until there is one.</summary>
    public static T? Instance => _instance.OrNull();

    /// <summary>Null once the last one was destroyed for good.</summary>
    public static T? GetInstance()
    {
        if (_applicationIsQuitting)
        {
            Debug.LogWarningFormat(
                "[Singleton] Instance '{0}' already destroyed on application quit. Won't create again - returning null.",
                typeof(T).Name);
            return null;
        }

        if (!_instance.Exists())
            Scenes.Current.Kept.Add(new SceneObject(PREFIX + typeof(T).Name)).Add<T>();

        return _instance;
    }

    /// <summary>Lets <see cref="GetInstance"/> make a new one later.</summary>
    public void DestroyTemporarily()
    {
        _isTemporarilyDestroyed = true;
        Destroy();
    }

    protected virtual void Initialize()
    {
    }

    protected sealed override void OnCreate()
    {
        var previous = _instance;
        _instance = (T)this;
        if (previous.Exists())
        {
            Debug.LogError($"[Singleton] An instance of \"{typeof(T).Name}\" was already created");
            previous.DestroyNow();
        }

        if (!Object.Name.Contains(PREFIX))
            Object.Name = PREFIX + Object.Name;

        Object.Root.MoveTo(Scenes.Current.Kept);
        Initialize();
    }

    protected override void OnDispose()
    {
        if (_instance != this || _isTemporarilyDestroyed)
            return;

        _applicationIsQuitting = true;
        AGame.GameBootingStarted.AddOnce(static () => _applicationIsQuitting = false);
    }
}
