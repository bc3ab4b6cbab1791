using Engine.Frames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tesk.GameServices.CloudSave.SyncObjects;
using Tesk.GameServices.CloudSave.SyncTriggers;
using Tesk.GameServices.Common;
using Tesk.Utils.Json;

namespace Entities.CloudSave;

/// <summary>Sends to the account what has changed on this device.</summary>
public sealed partial class SimpleSyncCloudSaveManager
{
    private bool _isUploadingData;

    /// <summary>Sends what has changed, or everything. What changes meanwhile goes with the next time.</summary>
    public async Task<GameServicesResponse> SyncDataWithServer(bool forceAll)
    {
        // Two at once would take each other for another device.
        while (_isUploadingData)
            await Wait.NextFrame(Object.LifeToken);

        if (HasSavedGame)
            return GameServicesResponse.GetInvalidResponse("The player has not chosen yet which game goes on.");

        if (!_successfullyDownloadedServerData || _syncObjects is null)
            return GameServicesResponse.GetInvalidResponse("The account was not reached yet.");

        var data = new Dictionary<string, JToken>();
        var carried = new List<ADataContainerSyncObject>();
        foreach (var save in _syncObjects)
        {
            // One that cannot be written keeps its good copy in the cloud, and stays to be sent.
            if ((!save.IsDirty && !forceAll) || save.GetData() is not { Length: > 0 } text)
                continue;

            data[save.SaveId] = ToValue(text);
            carried.Add(save);
        }

        if (carried.Count == 0)
            return GameServicesResponse.GetValidResponse();

        foreach (var save in carried)
            save.IsDirty = false;

        var response = await Send(data, carried);
        if (!response.Successful)
        {
            if (!HasSavedGame)
                Debug.LogError($"[CloudSave] Data {data.Count} couldn't be synced, reason: {response.FailureReason}");

            carried.ForEach(static save => save.IsDirty = true);
        }
        else
        {
            if (IsAllSaved)
                Metadata.ForgetProgress();

            if (_syncTriggersInitialized)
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
        _isUploadingData = true;
        try
        {
            var started = Clock.UtcNow;
            Metadata.CountUpload();
            GameServicesResponse found = await LookForOthers();
            if (!found.Successful)
                return found;

            var history = Metadata.HistoryToSend;
            data[HISTORY] = JObject.FromObject(history);
            var response = await SaveDataToCloud(data);
            if (response.ErrorCode == BackendRequestFailedException.CONFLICT && await LookForOthers() is { Successful: false } others)
                return others;

            if (!response.Successful)
                return response;

            Metadata.Include(history);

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
            _isUploadingData = false;
        }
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
        if (!_isUploadingData)
            SyncDataWithServer(forceAll: false).Forget(nameof(SimpleSyncCloudSaveManager));
    }
}
