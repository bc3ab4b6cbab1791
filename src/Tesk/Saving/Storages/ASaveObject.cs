namespace Tesk.Saving;

/// <summary>Base of the objects that storages keep. Such an object can ask its own storage to write it.</summary>
public abstract class ASaveObject : ISaveObject
{
    internal ISavableObject? Storage { get; set; }

    /// <summary>Fills the object with what a new player starts with.</summary>
    public abstract void WriteDefaults();

    public bool Save() => Storage?.Save() ?? false;

    public bool SaveAsync(Action<ISavableObject>? callback = null)
    {
        if (Storage is not null)
            return Storage.SaveAsync(callback);

        Debug.LogError($"[{GetType().Name}] Async saving is not implemented!");
        return false;
    }

    /// <summary>Once, after the storage was made and has loaded or written defaults.</summary>
    public virtual void OnInitialized()
    {
    }

    /// <summary>After each load.</summary>
    public virtual void OnLoaded()
    {
    }
}
