using Engine.Frames;

namespace Tesk.Saving;

public abstract partial class ADataStorage
{
    private Task<Found>? _reading;

    /// <summary>Reads the save into the save object, or fills that with defaults.</summary>
    public void Load(bool overrideExisting = true)
    {
        FinishReading();
        FinishWriting();
        Take(Read(), overrideExisting);
    }

    /// <summary>Reads and decrypts off the main thread, then fills the save object and calls back on it.</summary>
    public bool LoadAsync(Action<ISavableObject>? callback = null)
    {
        if (IsDisposed || IsRefusedAsBusy("load"))
            return false;

        var background = GameLoop.Current.Background;
        var reading = _reading = background.Run(Read);
        background.WhenOver(reading, () =>
        {
            if (_reading == reading)
                FinishReading();

            if (!IsDisposed)
                callback?.Invoke(SavedObject);
        });
        return true;
    }

    /// <returns>False when some of the text could not be used.</returns>
    protected abstract bool ParseData(string data, bool overrideExisting);

    protected virtual void OnLoaded()
    {
    }

    /// <summary>Waits for the read that runs off the main thread and takes what it found.</summary>
    private void FinishReading()
    {
        if (_reading is not { } reading)
            return;

        _reading = null;
        Take(reading.GetAwaiter().GetResult(), overrideExisting: true);
    }

    /// <summary>Reads and decrypts. May run on any thread while nothing else uses the storage.</summary>
    private Found Read()
    {
        SaveProblemKind? problem = null;
        _beforeWriting = null;
        try
        {
            // Each round either ends or takes one file out of the way.
            while (true)
            {
                if (!_provider.Load(out string? text))
                {
                    if (!_provider.RestorePrevious())
                        return new Found(null, problem);

                    problem ??= SaveProblemKind.Damaged;
                    continue;
                }

                var found = Unpack(text);
                if (found.Problem is null)
                    return found with { Problem = problem is null ? null : SaveProblemKind.Restored };

                problem ??= found.Problem;
                _provider.SetAside();
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Nothing is written until it could be moved away after all.
            _beforeWriting = _provider.SetAside;
            Debug.LogError($"{LogInfo}The save can neither be read nor set aside: {failure.GetType().Name}.");
            return new Found(null, problem ?? SaveProblemKind.Damaged);
        }
    }

    private Found Unpack(string text)
    {
        if (!TryDecrypt(text, out string json))
            return new Found(null, SaveProblemKind.Damaged);

        return new Found(json, SaveStamp.FindProblem(json, UniqueSaveID));
    }

    private void Take(Found found, bool overrideExisting)
    {
        SaveFileExists = found.Json is not null;
        if (found.Problem is { } problem)
            Tell(problem);

        if (found.Json is null)
        {
            WriteDefaults();
        }
        else if (!ParseData(found.Json, overrideExisting))
        {
            BackupData();
            Tell(SaveProblemKind.Damaged);
        }

        IsLoaded = true;
        OnLoaded();
    }

    private void Tell(SaveProblemKind problem)
    {
        Debug.LogError($"{LogInfo}The save had a problem: {problem}.");
        SaveProblems.Report(problem, UniqueSaveID);
    }

    private readonly record struct Found(string? Json, SaveProblemKind? Problem);
}
