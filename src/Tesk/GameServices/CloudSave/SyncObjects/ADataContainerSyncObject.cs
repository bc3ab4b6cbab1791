using Engine.Signals;
using Tesk.DataStructures;
using Tesk.GameServices.CloudSave.Data;

namespace Tesk.GameServices.CloudSave.SyncObjects;

/// <summary>One save of this device as the cloud sees it.</summary>
public abstract class ADataContainerSyncObject(CloudSaveSO metadata) : IDisposable
{
    public CloudSaveSO? CloudSaveSO { get; private set; } = metadata;

    /// <summary>Nobody keeps it up.</summary>
    public UDateTime? LastSyncTime { get; set; }

    public Signal<ADataContainerSyncObject> OnDirtyChanged { get; } = new();

    /// <summary>Whether it has changes that were never sent. Each time that it is set notes the time of the change.</summary>
    public bool IsDirty
    {
        get;
        set
        {
            field = value;
            OnDirtyChanged.Dispatch(this);
            if (value)
                CloudSaveSO?.TrySetLocalSaveTimestamp(SaveId);
        }
    }

    public virtual void Dispose()
    {
        CloudSaveSO = null;
        GC.SuppressFinalize(this);
    }

    public abstract string SaveId { get; }

    /// <summary>One save that cannot be turned into text holds up none of the others.</summary>
    /// <returns>Empty when it cannot be written.</returns>
    public string GetData()
    {
        try
        {
            return Write();
        }
        catch (Exception failure)
        {
            Debug.LogError($"[{GetType().Name}] '{SaveId}' cannot be written for the cloud.");
            Debug.LogException(failure);
            return "";
        }
    }

    /// <summary>Takes another content. One that cannot be read changes nothing.</summary>
    public abstract bool LoadData(string data);

    public abstract void RegisterOnChangedHandler();

    protected abstract string Write();
}
