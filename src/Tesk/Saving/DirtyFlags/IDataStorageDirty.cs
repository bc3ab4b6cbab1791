namespace Tesk.Saving;

/// <summary>A storage that the saving manager writes when its save object asks for it.</summary>
public interface IDataStorageDirty : IDirtyFlag, IDisposable
{
    event Action? OnSaved;

    string SaveID { get; }

    ASaveObject BaseSaveObject { get; }

    /// <summary>Whether the cloud keeps a copy too.</summary>
    bool ServerSync { get; }

    SavingTime CurrentSavingTime { get; }

    /// <summary>Brings everything that is pending to disk before it returns.</summary>
    void SavePending();

    /// <summary>Whether it has changes that do not wait for a pause.</summary>
    bool IsPending { get; }

    /// <summary>Whether the time for them has come.</summary>
    bool IsDue { get; }

    /// <summary>Whether it is being read or written.</summary>
    bool IsBusy { get; }

    /// <summary>Waits for a write that runs off the main thread.</summary>
    void FinishWriting();

    /// <inheritdoc cref="ADataStorage.BeginSave"/>
    Func<Exception?> BeginSave();

    /// <inheritdoc cref="ADataStorage.Follow"/>
    void Follow(Task<Exception?> writing, Action<ISavableObject>? callback = null);
}
