using Engine.Device;
using Engine.Frames;
using Tesk.Core.GlobalManager.Reboot;

namespace Tesk.Saving;

/// <summary>
/// Writes every storage at its time: at the end of frames, in a pause, at a reboot and as the last thing before the
/// program ends. It belongs to the frame loop, so that it also works while no root object lives.
/// </summary>
public sealed class SavingManager
{
    /// <summary>After the saved variables were cleared, before anything reads them again.</summary>
    private const int REBOOT_ORDER = (int)RebootPhase.SaveDataClear + 10;

    private static SavingManager? _instance;

    private readonly List<IDataStorageDirty> _storages = [];

    static SavingManager() => GameLoop.Ended += () => _instance = null;

    private SavingManager(GameLoop loop)
    {
        loop.At(FramePoint.End, SaveWhatIsDue);
        loop.PauseChanged += OnPauseChanged;
        loop.Quitting += SavePending;

        // Objects may still change something while they go.
        loop.Emptied += EndAll;
    }

    public event Action<IDataStorageDirty>? OnDataStorageAdded;

    public event Action<IDataStorageDirty>? OnDataStorageRemoved;

    public static SavingManager Instance => _instance ??= new SavingManager(GameLoop.Current);

    /// <summary>In the order in which they were made.</summary>
    public IReadOnlyList<IDataStorageDirty> DataStorages => _storages;

    internal static void AddDataStorage(IDataStorageDirty storage)
    {
        Instance._storages.Add(storage);
        Instance.OnDataStorageAdded?.Invoke(storage);
    }

    internal static void RemoveDataStorage(IDataStorageDirty storage)
    {
        if (_instance?._storages.Remove(storage) == true)
            _instance.OnDataStorageRemoved?.Invoke(storage);
    }

    /// <summary>Storages are made anew after a reboot; what is pending must be on disk by then.</summary>
    [ExecuteOnReboot(REBOOT_ORDER)]
    private static void OnReboot() => _instance?.EndAll();

    /// <summary>One storage that fails does not keep the others from being written.</summary>
    private static void Guard(IDataStorageDirty storage, Action<IDataStorageDirty> action)
    {
        try
        {
            action(storage);
        }
        catch (Exception failure)
        {
            Debug.LogError($"[{nameof(SavingManager)}] Could not save {storage.SaveID}.");
            Debug.LogException(failure);
        }
    }

    private void SaveWhatIsDue()
    {
        for (int i = 0; i < _storages.Count; i++)
        {
            if (!_storages[i].IsDue)
                continue;

            SaveTogether();
            return;
        }
    }

    /// <summary>
    /// One change of the game often touches several files, such as a price and what was bought for it. So they are
    /// written together, and a crash leaves all of them as they were before it or as they were after it.
    /// </summary>
    private void SaveTogether()
    {
        var pending = _storages.FindAll(static storage => storage.IsPending);
        if (pending.Exists(static storage => storage.IsBusy))
            return;

        var writes = new List<Func<Exception?>>();
        var taken = new List<IDataStorageDirty>();
        foreach (var storage in pending)
        {
            Guard(storage, storage =>
            {
                writes.Add(storage.BeginSave());
                taken.Add(storage);
            });
        }

        var writing = Task.Run(() => Write(writes));
        for (int i = 0; i < taken.Count; i++)
        {
            int place = i;
            taken[i].Follow(writing.ContinueWith(all => all.Result[place], TaskScheduler.Default));
        }
    }

    /// <returns>For each write its failure, or null.</returns>
    private static Exception?[] Write(List<Func<Exception?>> writes)
    {
        using var group = FileGroup.Begin(StandardPaths.SaveDataDirectory);
        var failures = writes.Select(static write => write()).ToArray();
        try
        {
            group.Commit();
            return failures;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return Array.ConvertAll(failures, earlier => earlier ?? failure);
        }
    }

    private void OnPauseChanged(bool isPaused)
    {
        if (isPaused)
            SavePending();
    }

    private void SavePending()
    {
        foreach (var storage in _storages.ToArray())
            Guard(storage, static storage => storage.FinishWriting());

        using var group = FileGroup.Begin(StandardPaths.SaveDataDirectory);
        foreach (var storage in _storages.ToArray())
            Guard(storage, static storage => storage.SavePending());

        try
        {
            group.Commit();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Debug.LogError($"[{nameof(SavingManager)}] The saves could not take their places ({failure.GetType().Name}). That is done at the next start.");
        }
    }

    private void EndAll()
    {
        SavePending();
        foreach (var storage in _storages.ToArray().Reverse())
            Guard(storage, static storage => storage.Dispose());
    }
}
