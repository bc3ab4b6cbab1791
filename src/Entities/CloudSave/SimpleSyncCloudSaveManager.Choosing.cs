using Engine.Frames;
using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Core.GlobalManager.Reboot;
using Tesk.GameServices.CloudSave.SyncObjects;
using Tesk.GameServices.Common;
using Tesk.TaskQueue;
using Tesk.View.Windows;

namespace Entities.CloudSave;

public sealed partial class SimpleSyncCloudSaveManager
{
    /// <summary>Asks the player which of two games goes on, as soon as home is quiet.</summary>
    public TaskQueueDefinition? _Queue;

    public WindowDefinition? _SavedGameWindow;

    /// <summary>Saves for which the player has to choose. Nothing of them is sent until then.</summary>
    private readonly HashSet<string> _undecided = [];

    /// <summary>Whether the account holds newer progress, which came too late for this start.</summary>
    public bool HasSavedGame => _undecided.Count > 0;

    /// <summary>Starts the game anew with what lies in the account.</summary>
    public void TakeSavedGame()
    {
        LetGo();
        InvalidateData();
        GameRebootUtility.Reboot();
    }

    /// <summary>Goes on with what this device has, and sends it.</summary>
    public void KeepOwnGame()
    {
        Join();
        foreach (var save in _syncObjects!.FindAll(save => _undecided.Contains(save.SaveId)))
            save.IsDirty = true;

        _undecided.Clear();
        SyncDataWithServer(forceAll: false).Forget(nameof(SimpleSyncCloudSaveManager));
    }

    /// <summary>This device now has a say in what the account holds.</summary>
    private void Join()
    {
        Metadata.Meet(PlayerId!);
        if (_syncObjects is null)
            InitializeDataContainers();
    }

    /// <summary>The newer side wins, and the cloud does when both are equally old. Nothing is added up.</summary>
    private void TryToUpdateDataFromServer(ADataContainerSyncObject save)
    {
        if (!_unconsumedServerData.Remove(save.SaveId, out var item))
        {
            save.IsDirty = true;
            return;
        }

        bool isKnown = Metadata.IsKnownCopy(save.SaveId, item.Modified);
        if (isKnown ? Metadata.HasUnsentChanges(save.SaveId) : IsLocalNewer(save.SaveId, item))
        {
            save.IsDirty = true;
            return;
        }

        // A save that was lost or damaged here comes back with the copy.
        string replaced = save.GetData();
        if (isKnown && replaced == item.Text)
            return;

        bool wasSent = Metadata.TryGetLocalSaveTimestamp(save.SaveId, out var changed)
            && Metadata.TryGetCloudSaveTriggeredTimestamp(save.SaveId, out var sent) && changed <= sent.SyncTriggered.UTC;
        if (!save.LoadData(item.Text))
            return;

        Metadata.SetKnownCopy(save.SaveId, item.Modified);
        if (!wasSent && replaced != save.GetData())
            ReplacedSaves.Keep(save.SaveId, replaced);
    }

    private static bool IsLocalNewer(string saveID, CloudItem item)
    {
        if (!Metadata.TryGetLocalSaveTimestamp(saveID, out var changed))
            return false;

        var modified = item.Modified?.ToUniversalTime() ?? DateTime.MinValue;
        return modified < changed
            || (Metadata.TryGetCloudSaveTriggeredTimestamp(saveID, out var sent) && sent.IsDuringThisSync(modified) && sent.IsDuringThisSync(changed));
    }

    /// <summary>The game runs without the cloud until it answers.</summary>
    private async Task CatchUp(Task<bool> download)
    {
        var known = (_syncObjects ?? []).ToDictionary(static save => save.SaveId, static save => Metadata.TryGetLocalSaveTimestamp(save.SaveId, out var changed) ? changed : default);
        while (!await download)
        {
            await Wait.Seconds(SECONDS_BETWEEN_ATTEMPTS, unscaled: true, Object.LifeToken);
            download = LoadDataFromServer();
        }

        // Some saves are read later than others; half of them must not come from elsewhere.
        await Wait.Until(static () => AGame.IsLoaded, Object.LifeToken);
        if (Metadata.Account != PlayerId)
            known.Clear();

        Compare(known);
    }

    /// <summary>Everybody has read his saves by now. What is newer in the cloud can only come with another start.</summary>
    /// <param name="known">When each save was changed last before this start.</param>
    private void Compare(Dictionary<string, DateTime> known)
    {
        foreach (var (id, item) in _unconsumedServerData)
        {
            if (!Metadata.IsKnownCopy(id, item.Modified) && item.Modified >= known.GetValueOrDefault(id))
                _undecided.Add(id);
        }

        _unconsumedServerData.Clear();
        _sucesfullyDownloadedServerData = true;
        if (HasSavedGame)
        {
            _Queue?.AddTask(new SavedGameTask(this), once: true);
            _Queue?.TryTrigger();
        }
        else
        {
            Join();
        }

        foreach (var save in _syncObjects?.FindAll(save => !_undecided.Contains(save.SaveId)) ?? [])
            save.IsDirty = true;

        SyncDataWithServer(forceAll: false).Forget(nameof(SimpleSyncCloudSaveManager));
    }

    private sealed class SavedGameTask(SimpleSyncCloudSaveManager owner) : AWindowPopupTask(waitForCloseAnimation: true)
    {
        public override async Task Execute(CancellationToken token)
        {
            if (owner.Exists() && owner.HasSavedGame)
                await OpenAndWaitForWindowResult(owner._SavedGameWindow, context: null);
        }
    }
}
