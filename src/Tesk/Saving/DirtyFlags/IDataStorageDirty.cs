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

    /// <summary>Writes off the main thread if the time has come.</summary>
    void SaveWhenDue();
}
