using Newtonsoft.Json;

namespace Tesk.Saving;

/// <summary>Something saved that says how soon its changes have to be written.</summary>
public interface ISaveObjectDirty : ISavableObject, IDirtyFlag;

/// <summary>Base of save objects that say how soon their changes have to be written.</summary>
public abstract class ASaveObjectDirty : ASaveObject, ISaveObjectDirty
{
    /// <summary>Tells the flag from before.</summary>
    public event Action<ISaveObjectDirty, DirtyFlag>? OnDirtyChangeEvent;

    public DirtyFlag DirtyFlagValue { get; private set; }

    public bool IsDirty => DirtyFlagValue != DirtyFlag.NoChange;

    public void SetDirty(DirtyFlag dirtyFlag)
    {
        if (dirtyFlag > DirtyFlagValue)
            Become(dirtyFlag);
    }

    public void ClearDirty()
    {
        if (IsDirty)
            Become(DirtyFlag.NoChange);
    }

    private void Become(DirtyFlag dirtyFlag)
    {
        var previous = DirtyFlagValue;
        DirtyFlagValue = dirtyFlag;
        OnDirtyChangeEvent?.Invoke(this, previous);
    }
}

/// <summary>The same for objects whose marked members are written and nothing else.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class AJsonSaveObjectDirty : ASaveObjectDirty;
