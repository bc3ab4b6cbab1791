using Engine.Frames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tesk.GameServices.CloudSave.SyncObjects;
using Tesk.GameServices.CloudSave.SyncTriggers;
using Tesk.GameServices.Common;
using Tesk.Utils.Json;

namespace Entities.CloudSave;

public sealed partial class SimpleSyncCloudSaveManager
{
    private int _uploads;

    /// <summary>Sends what has changed, or everything. What changes meanwhile goes with the next time.</summary>
    public async Task<GameServicesResponse> SyncDataWithServer(bool forceAll)
    {
        if (!_sucesfullyDownloadedServerData || _syncObjects is null)
            return GameServicesResponse.GetInvalidResponse("The account was not reached yet.");

        var data = new Dictionary<string, JToken>();
        var carried = new List<ADataContainerSyncObject>();
        foreach (var save in _syncObjects)
        {
            // One that cannot be written keeps its good copy in the cloud, and stays to be sent.
            if ((!save.IsDirty && !forceAll) || _undecided.Contains(save.SaveId) || save.GetData() is not { Length: > 0 } text)
                continue;

            data[save.SaveId] = ToValue(text);
            carried.Add(save);
        }

        if (carried.Count == 0)
            return GameServicesResponse.GetValidResponse();

        foreach (var save in carried)
            save.IsDirty = false;

        var response = await Send(data, carried);
        if (!response.Sucessfull)
        {
            Debug.LogError($"[CloudSave] Data {data.Count} couldn't be synced, reason: {response.FailureReason}");
            carried.ForEach(static save => save.IsDirty = true);
        }
        else if (_syncTriggersInitialized)
        {
            Config.SyncTriggers.ForEach(static trigger => trigger.OnDataSynced());
        }

        return response;
    }

    private static JToken ToValue(string text)
    {
        try
        {
            return JsonUtils.Parse(text) is JObject members ? members : text;
        }
        catch (JsonException)
        {
            return text;
        }
    }

    private async Task<GameServicesResponse> Send(Dictionary<string, JToken> data, List<ADataContainerSyncObject> carried)
    {
        _uploads++;
        try
        {
            var started = Clock.UtcNow;
            if (await KeepOthers(data.Keys.ToHashSet()) is { Sucessfull: false } failure)
                return failure;

            var response = await SaveDataToCloud(data);
            if (!response.Sucessfull)
                return response;

            foreach (var save in carried)
            {
                Metadata.SetKnownCopy(save.SaveId, response.Value, save.IsDirty);
                Metadata.TrySetCloudSaveTriggeredTimestamp(save.SaveId, started, Clock.UtcNow);
            }

            return response;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Debug.LogException(failure);
            return GameServicesResponse.GetInvalidResponse(failure);
        }
        finally
        {
            _uploads--;
        }
    }

    /// <summary>Another device may have sent something since this one looked. The newer side wins, but nothing is lost.</summary>
    private async Task<GameServicesResponse> KeepOthers(HashSet<string> ids)
    {
        var response = await LoadDataFromCloud(ids);
        foreach (var (id, item) in response.Value ?? [])
        {
            if (!Metadata.IsKnownCopy(id, item.Modified))
                ReplacedSaves.Keep(id, item.Text);
        }

        return response;
    }

    private void InitializeSyncTriggers()
    {
        foreach (var trigger in Config.SyncTriggers)
        {
            trigger.ClearEvents();
            trigger.Register();
            trigger.OnSyncTriggered += OnSyncTriggered;
            _syncTriggersInitialized = true;
        }
    }

    private void OnSyncTriggered(ASyncTrigger trigger)
    {
        if (_uploads == 0)
            SyncDataWithServer(forceAll: false).Forget(nameof(SimpleSyncCloudSaveManager));
    }
}
