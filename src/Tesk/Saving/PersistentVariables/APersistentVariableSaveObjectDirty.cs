using Newtonsoft.Json;

namespace Tesk.Saving;

/// <summary>An object that a saved variable holds as a whole. Marking it dirty marks the variable.</summary>
public interface IPersistentVariableSaveObjectDirty : IDirtyFlag, IDisposable
{
    IPersistentDataContainer? PersistentDataContainer { get; set; }

    void WriteDefaults();
}

/// <summary>Base of such objects. Only their marked members are written.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class APersistentVariableSaveObjectDirty : IPersistentVariableSaveObjectDirty
{
    /// <summary>The variable that holds this object, null once it let go.</summary>
    public IPersistentDataContainer? PersistentDataContainer { get; set; }

    public DirtyFlag DirtyFlagValue => PersistentDataContainer?.DirtyFlagValue ?? DirtyFlag.NoChange;

    public bool IsDirty => DirtyFlagValue != DirtyFlag.NoChange;

    public virtual void WriteDefaults()
    {
    }

    public void SetDirty(DirtyFlag dirtyFlag) => PersistentDataContainer?.SetDirty(dirtyFlag);

    public void ClearDirty() => PersistentDataContainer?.ClearDirty();

    public virtual void Dispose()
    {
        PersistentDataContainer = null;
        GC.SuppressFinalize(this);
    }
}
