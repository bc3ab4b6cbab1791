using Engine.Frames;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>
/// Authored data: loaded once, shared by all and compared by identity. Its fields named <c>_Upper</c> are filled from its
/// file; nothing changes them in play.
/// </summary>
public abstract class DataAsset : IDestroyable
{
    private static readonly List<DataAsset> Living = [];
    private static int _lastInstanceID;

    static DataAsset() => GameLoop.Ended += Forget;

    protected DataAsset()
    {
        lock (Living)
        {
            InstanceID = ++_lastInstanceID;
            Living.Add(this);
        }
    }

    /// <summary>Where it lies below the content folder, without the ending: "towers/gatling". Empty when made in code.</summary>
    public string Id { get; internal set; } = "";

    public string name { get; set; } = "";

    /// <summary>The same while the program runs.</summary>
    public int InstanceID { get; }

    public bool IsDestroyed { get; private set; }

    /// <summary>An empty asset that takes part like those from files.</summary>
    public static DataAsset Create(Type type)
    {
        var asset = (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        asset.Enable();
        return asset;
    }

    /// <summary>Every asset of a class, made or loaded, in the order in which they came.</summary>
    public static List<T> FindAll<T>() where T : class
    {
        lock (Living)
            return Living.OfType<T>().ToList();
    }

    public void Destroy()
    {
        if (IsDestroyed)
            return;

        OnDisabled();
        IsDestroyed = true;
        lock (Living)
            Living.Remove(this);
    }

    public override string ToString() => $"{name} ({GetType().Name})";

    /// <summary>Reports what a rule of the class finds wrong with the authored values.</summary>
    public virtual void Check(DataReport report)
    {
    }

    internal void Enable() => OnEnabled();

    /// <summary>Whoever keeps an asset in a static field sees that it belongs to the game that ended.</summary>
    private static void Forget()
    {
        lock (Living)
        {
            foreach (var asset in Living)
                asset.IsDestroyed = true;

            Living.Clear();
        }
    }

    /// <summary>After all fields were filled.</summary>
    protected virtual void OnEnabled()
    {
    }

    protected virtual void OnDisabled()
    {
    }
}
