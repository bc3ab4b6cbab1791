using Tesk.GameServices.CloudSave.Data;
using Tesk.Saving;

namespace Tesk.GameServices.CloudSave.SyncObjects;

/// <summary>One variable out of a container file.</summary>
public sealed class PersistentVariableContainerSyncObject(IPersistentDataContainer container, CloudSaveSO metadata) : ADataContainerSyncObject(metadata)
{
    private string? _lastTaken;

    public override string SaveId => container.SaveID;

    public override bool LoadData(string data)
    {
        if (!container.TryLoadDataFromExternalString(data, DirtyFlag.OnEndOfFrame))
            return false;

        // As this version writes it, so that writing it is no change.
        GetData();
        return true;
    }

    public override void RegisterOnChangedHandler() => container.OnDirtyChangeEvent += OnDirtyChange;

    public override void Dispose()
    {
        base.Dispose();
        container.OnDirtyChangeEvent -= OnDirtyChange;
    }

    protected override string Write()
    {
        // Asking for the value reads it.
        _ = container.GetObjectValue();
        if (container.TrySerializeData(out string? data))
            return _lastTaken = data;

        Debug.LogError("Couldn't serialize data");
        return "";
    }

    private void OnDirtyChange(IPersistentDataContainer changed, DirtyFlag previous)
    {
        // What changes again before the file is written raises no flag, and is found when it is.
        if (changed.IsDirty || (!IsDirty && changed.TrySerializeData(out string? data) && data != _lastTaken))
            IsDirty = true;
    }
}
