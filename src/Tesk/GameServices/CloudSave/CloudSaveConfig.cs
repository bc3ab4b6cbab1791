using Engine.Assets;
using Tesk.Data;
using Tesk.DataStructures.Variables;
using Tesk.GameServices.CloudSave.Data;
using Tesk.GameServices.CloudSave.SyncTriggers;
using Tesk.Saving;

namespace Tesk.GameServices.CloudSave;

/// <summary>What comes along to the player's other devices, and when it is sent.</summary>
public sealed class CloudSaveConfig : DataAsset
{
    public List<ASyncTrigger> _SyncTriggers = [];
    public CloudSaveVariable _MetadataVariable = null!;
    public List<AVariable> _VariablesToSyncWithServer = [];

    public List<ASyncTrigger> SyncTriggers => _SyncTriggers;

    public CloudSaveVariable MetadataVariable => _MetadataVariable;

    public IReadOnlyList<AVariable> VariablesToSyncWithServer => _VariablesToSyncWithServer;

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_MetadataVariable is not null, nameof(_MetadataVariable), "is missing");
        foreach (var variable in _VariablesToSyncWithServer.Where(static variable => variable is not IPersistentDataContainer))
            report.Add(nameof(_VariablesToSyncWithServer), $"'@{variable.Id}' is not saved");
    }
}

public sealed class CloudSaveGlobalData : AGlobalDataObject<CloudSaveGlobalData>
{
    public CloudSaveConfig _Config = null!;

    public CloudSaveConfig Config => _Config;
}
