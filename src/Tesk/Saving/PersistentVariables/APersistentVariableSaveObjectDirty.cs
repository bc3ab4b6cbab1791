using Newtonsoft.Json;

namespace Tesk.Saving;

/// <summary>An object that a saved variable holds as a whole. Marking it dirty marks the variable.</summary>
public interface IPersistentVariableSaveObjectDirty : IDirtyFlag, IDisposable
{
    IPersistentDataContainer? PersistentDataContainer { get; set; }

    /// <summary>One more user keeps the object. Returns their number.</summary>
    int PushReferenceCount();

    int PopReferenceCount();

    void ClearReferenceCount();

    void WriteDefaults();
}

/// <summary>Base of such objects. Only their marked members are written.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class APersistentVariableSaveObjectDirty : IPersistentVariableSaveObjectDirty
{
    private int _referenceCount;

    /// <summary>The variable that holds this object, null once it let go.</summary>
    public IPersistentDataContainer? PersistentDataContainer { get; set; }

    public DirtyFlag DirtyFlagValue => PersistentDataContainer?.DirtyFlagValue ?? DirtyFlag.NoChange;

    public bool IsDirty => DirtyFlagValue != DirtyFlag.NoChange;

    public int PushReferenceCount() => ++_referenceCount;

    public int PopReferenceCount()
    {
        if (_referenceCount > 0)
            return --_referenceCount;

        Debug.LogError($"[{GetType().Name}].PopReferenceCount - popping when referenceCount == 0");
        return 0;
    }

    public void ClearReferenceCount() => _referenceCount = 0;

    public virtual void WriteDefaults()
    {
    }

    public void SetDirty(DirtyFlag dirtyFlag) => PersistentDataContainer?.SetDirty(dirtyFlag);

    public void ClearDirty() => PersistentDataContainer?.ClearDirty();

    public virtual void Dispose()
    {
        ClearReferenceCount();
        PersistentDataContainer = null;
        GC.SuppressFinalize(this);
    }
}
