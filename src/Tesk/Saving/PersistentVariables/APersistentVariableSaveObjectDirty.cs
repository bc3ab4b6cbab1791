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

    /// <summary>Sets a saved field, which is written at the end of the frame if it changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        SetDirty(DirtyFlag.OnEndOfFrame);
    }
}
