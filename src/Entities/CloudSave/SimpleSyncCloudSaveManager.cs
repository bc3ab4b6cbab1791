using Engine.Frames;
using Tesk.Core.GlobalManager;
using Tesk.GameServices.Authentication;
using Tesk.GameServices.CloudSave;
using Tesk.GameServices.CloudSave.Data;
using Tesk.GameServices.CloudSave.SyncObjects;
using Tesk.GameServices.Common;
using Tesk.Saving;

namespace Entities.CloudSave;

/// <summary>
/// Brings the player's progress to all his devices. At the start it takes what another device has sent, before anybody has read
/// a save; later changes are sent when a trigger says so.
/// </summary>
public sealed partial class SimpleSyncCloudSaveManager : BaseCloudSaveManager, IApplicationPauseHandler
{
    /// <summary>How long the start waits for the cloud when this device has a state of the player already.</summary>
    private const double MOMENT_SECONDS = 1;

    /// <summary>A device without any saves waits longer: the player would have to begin anew.</summary>
    private const double FIRST_MEETING_SECONDS = 8;

    private const double SECONDS_BETWEEN_ATTEMPTS = 20;

    /// <summary>By save id. Each item is matched once.</summary>
    private Dictionary<string, CloudItem> _unconsumedServerData = [];

    /// <summary>Null until the device has met the account.</summary>
    private List<ADataContainerSyncObject>? _syncObjects;

    /// <summary>Whether both sides were compared. Nothing is sent before, as it could be the older one.</summary>
    private bool _successfullyDownloadedServerData;

    /// <summary>Whether the account has everything; never before it was reached.</summary>
    public bool IsAllSaved => _successfullyDownloadedServerData && !HasSavedGame && _syncObjects?.TrueForAll(static save => !save.IsDirty) == true;

    private static CloudSaveConfig Config => CloudSaveGlobalData.Instance.Config;

    private static CloudSaveSO Metadata => Config.MetadataVariable.GetValue();

    private static string? PlayerId => AGame.Service<AuthenticationManager>()?.PlayerId;

    public override void InvalidateData() => Metadata.ClearData();

    /// <summary>From here on this device notes no changes and sends none.</summary>
    public void LetGo()
    {
        LetGoOfFiles();
        foreach (var save in _syncObjects ?? [])
            save.Dispose();

        _syncObjects = null;
    }

    void IApplicationPauseHandler.OnApplicationPause(bool paused)
    {
        if (!paused && _successfullyDownloadedServerData && !_isUploadingData && !HasSavedGame)
            LookAgain().Forget(nameof(SimpleSyncCloudSaveManager));
    }

    protected override async Task LoadRoutine(Action<float> progressCallback)
    {
        AGame.AddOnServiceCallback<AuthenticationManager>(Follow);

        // A run that was left, or a season that has ended, pays while the game still loads.
        InitializeSyncTriggers();
        if (!CloudSaveUtils.EnableSync)
            return;

        // The question stays in the queue: a link can close its window without an answer.
        AGame.WhenLoadedPromise.Then(() => _Queue?.AddTask(new SavedGameTask(this), once: false));

        // A player without a connection is taken for the one who was here last.
        bool hasMet = Metadata.Account is { } account && (PlayerId ?? account) == account;
        var download = LoadDataFromServer();
        await Task.WhenAny(download, Wait.Seconds(hasMet ? MOMENT_SECONDS : FIRST_MEETING_SECONDS, unscaled: true, Object.LifeToken).AsTask());
        if (download is { IsCompletedSuccessfully: true, Result: true })
        {
            Choose();
            _successfullyDownloadedServerData = true;
            InitializeDataContainers();
            AGame.WhenLoadedPromise.Then(KnowTheRest);
            AGame.WhenLoadedPromise.Then(SendEarlierProgress);
            return;
        }

        // What changes meanwhile has to be noted, or the older state in the cloud would win the next time. A device that has never
        // met the account has no say against it.
        if (hasMet)
            InitializeDataContainers();

        CatchUp(download).Forget(nameof(SimpleSyncCloudSaveManager));
    }

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(AuthenticationManager));
    }

    protected override void OnDispose()
    {
        base.OnDispose();

        // Other services still save while the game ends. Their files are watched until each one closes.
        LetGoOfFiles();
    }

    private void LetGoOfFiles()
    {
        SavingManager.Instance.OnDataStorageAdded -= OnDataStorageLoaded;
        SavingManager.Instance.OnDataStorageRemoved -= OnDataStorageRemoved;
    }

    private void Follow(AuthenticationManager accounts) => accounts.OnPlatformAccountLinked.AddListener(OnPlatformAccountLinked);

    private void OnPlatformAccountLinked() => SyncDataWithServer(forceAll: true).Forget(nameof(SimpleSyncCloudSaveManager));

    private async Task<bool> LoadDataFromServer()
    {
        var response = await LoadAllDataFromCloud();
        if (response.Value is not { } items)
            return false;

        Receive(items);
        _unconsumedServerData = items;
        return true;
    }

    private void InitializeDataContainers()
    {
        _syncObjects = [];
        foreach (var variable in Config.VariablesToSyncWithServer.OfType<IPersistentDataContainer>())
            Add(new PersistentVariableContainerSyncObject(variable, Metadata));

        var saves = SavingManager.Instance;
        for (int i = 0; i < saves.DataStorages.Count; i++)
            OnDataStorageLoaded(saves.DataStorages[i]);

        saves.OnDataStorageAdded += OnDataStorageLoaded;
        saves.OnDataStorageRemoved += OnDataStorageRemoved;
    }

    /// <summary>Saves of a newer version lie in the account too, and nobody here asks for them.</summary>
    private void KnowTheRest()
    {
        if (HasSavedGame)
            return;

        foreach (var item in News.ToArray())
            Metadata.SetKnownCopy(item.Key, item.Modified);

        Metadata.Include(_history);
    }

    /// <summary>What comes from the cloud is no change of this device, so its changes are followed afterwards.</summary>
    private void Add(ADataContainerSyncObject save)
    {
        _syncObjects!.Add(save);
        if (_successfullyDownloadedServerData && !HasSavedGame)
            TryToUpdateDataFromServer(save);

        save.RegisterOnChangedHandler();
    }

    private void OnDataStorageLoaded(IDataStorageDirty storage)
    {
        if (storage.ServerSync)
            Add(new DataStorageSyncObject(storage, Metadata));
    }

    private void OnDataStorageRemoved(IDataStorageDirty storage)
    {
        foreach (var save in _syncObjects!.FindAll(save => save is DataStorageSyncObject && save.SaveId == storage.SaveID))
        {
            _syncObjects.Remove(save);
            save.Dispose();
        }
    }
}
