using System.Text;
using Engine.Frames;
using Tesk.Core.Utils;

namespace Tesk.Saving;

/// <summary>
/// One save file. It is read as a whole before any of it is used; a save that cannot be read is set aside, never
/// overwritten, and the version before it or the defaults take its place. Used on the main thread only.
/// </summary>
public abstract class ADataStorage : ISavableObject, IDisposable
{
    private static readonly UTF8Encoding PlainUtf8 = new(encoderShouldEmitUTF8Identifier: false);

    private readonly IPersistenceProvider _provider;
    private readonly Crypt? _crypt;
    private Task<Exception?>? _writing;
    private Action? _beforeWriting;
    private bool _isReading;
    private bool _isFailing;

    /// <param name="kluc">The text that the key is made of; without one the file is plain text.</param>
    protected ADataStorage(string uniqueSaveID, string? kluc, string extension, IPersistenceProvider? provider)
    {
        UniqueSaveID = uniqueSaveID;
        FileExtension = extension;
        _provider = provider ?? PersistenceProviderFactory.Create(GetFilePath(uniqueSaveID, extension));
        _crypt = string.IsNullOrEmpty(kluc) ? null : new Crypt(kluc, SavingSettings.Salt);
        LogInfo = $"[{GetType().GetFriendlyName()}] ({uniqueSaveID}) ";

        // Nothing is written over that was never read, at least not without a copy.
        _beforeWriting = _provider.BackupData;
    }

    /// <summary>After each successful write, but not while the program ends.</summary>
    public event Action? OnSaved;

    public event Action<ADataStorage>? OnDisposed;

    public string UniqueSaveID { get; }

    public string SaveID => UniqueSaveID;

    public string FileExtension { get; }

    public bool IsLocked => _crypt is not null;

    public bool IsLoaded { get; private set; }

    /// <summary>Whether the last load found a save.</summary>
    public bool SaveFileExists { get; private set; }

    public bool IsDisposed { get; private set; }

    protected string LogInfo { get; }

    /// <summary>What callbacks get.</summary>
    protected abstract ISavableObject SavedObject { get; }

    /// <summary>A read or write runs off the main thread.</summary>
    protected bool IsBusy => _writing is not null || _isReading;

    public static string GetFilePath(string uniqueSaveID, string extension) =>
        $"{StandardPaths.SaveDataDirectory}/{uniqueSaveID}.{extension}";

    public static bool Exists(string uniqueSaveID, string extension) => File.Exists(GetFilePath(uniqueSaveID, extension));

    /// <summary>Reads the save into the save object, or fills that with defaults.</summary>
    public void Load(bool overrideExisting = true)
    {
        FinishWriting();
        Take(Read(), overrideExisting);
    }

    /// <summary>Reads and decrypts off the main thread, then fills the save object and calls back on it.</summary>
    public bool LoadAsync(Action<ISavableObject>? callback = null)
    {
        if (IsDisposed || IsRefusedAsBusy("load"))
            return false;

        _isReading = true;
        var loop = GameLoop.Current;
        Task.Run(Read).ContinueWith(reading => loop.Post(() =>
        {
            _isReading = false;
            if (IsDisposed)
                return;

            Take(reading.GetAwaiter().GetResult(), overrideExisting: true);
            callback?.Invoke(SavedObject);
        }), TaskScheduler.Default);
        return true;
    }

    /// <summary>Writes at once. False when the storage was disposed or the disk refuses; then it is tried again later.</summary>
    public virtual bool Save()
    {
        if (IsDisposed || _isReading)
            return false;

        FinishWriting();
        var content = TakeContent();
        OnContentTaken();
        return Finish(TryWrite(content));
    }

    public bool SaveAsync(Action<ISavableObject>? callback = null)
    {
        if (IsDisposed || IsRefusedAsBusy("save"))
            return false;

        var content = TakeContent();
        OnContentTaken();
        var writing = _writing = Task.Run(() => TryWrite(content));
        var loop = GameLoop.Current;
        writing.ContinueWith(_ => loop.Post(() =>
        {
            if (_writing == writing)
                FinishWriting();

            callback?.Invoke(SavedObject);
        }), TaskScheduler.Default);
        return true;
    }

    /// <summary>Deletes the file and goes back to defaults.</summary>
    public void DeleteData()
    {
        FinishWriting();
        _provider.DeleteData();
        _beforeWriting = null;
        SaveFileExists = false;
        WriteDefaults();
    }

    /// <summary>Keeps a copy of the file as it is now before the next write: something in it could not be read.</summary>
    public void BackupData() => _beforeWriting ??= _provider.BackupData;

    public abstract void WriteDefaults();

    public void Dispose()
    {
        if (IsDisposed)
            return;

        FinishWriting();
        OnDisposing();
        IsDisposed = true;
        IsLoaded = false;
        _provider.Dispose();
        OnDisposed?.Invoke(this);
        OnDisposed = null;
        GC.SuppressFinalize(this);
    }

    protected string Encrypt(string text) => _crypt?.Encrypt(text) ?? text;

    protected bool TryDecrypt(string text, out string decrypted)
    {
        decrypted = text;
        if (_crypt is null || _crypt.Decrypt(text, out decrypted!))
            return true;

        Debug.LogError(LogInfo + "Unable to Decrypt file");
        return false;
    }

    /// <summary>Takes what is to be saved as it is now. The returned call writes that, on any thread.</summary>
    protected abstract Action<TextWriter> TakeContent();

    /// <summary>Each change from here on is a new one, also those that listeners of the save make.</summary>
    protected virtual void OnContentTaken()
    {
    }

    /// <returns>False when some of the text could not be used.</returns>
    protected abstract bool ParseData(string data, bool overrideExisting);

    protected virtual void OnLoaded()
    {
    }

    /// <summary>What was taken did not reach the disk.</summary>
    protected virtual void OnNotWritten()
    {
    }

    /// <summary>The last chance to save.</summary>
    protected virtual void OnDisposing()
    {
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
            Debug.LogError($"{LogInfo}The save can neither be read nor set aside: {failure.GetType().Name}. It stays as it is.");
            return new Found(null, problem ?? SaveProblemKind.Damaged);
        }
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

    /// <summary>Waits for the write that runs off the main thread and sees to its outcome.</summary>
    public void FinishWriting()
    {
        if (_writing is not { } writing)
            return;

        _writing = null;
        Finish(writing.GetAwaiter().GetResult());
    }

    private bool IsRefusedAsBusy(string what)
    {
        if (IsBusy)
            Debug.LogWarning($"{LogInfo}An async {what} was asked for while another one is running. Nothing is done.");

        return IsBusy;
    }

    private Found Unpack(string text)
    {
        if (!TryDecrypt(text, out string json))
            return new Found(null, SaveProblemKind.Damaged);

        return new Found(json, SaveStamp.FindProblem(json, UniqueSaveID));
    }

    private Exception? TryWrite(Action<TextWriter> content)
    {
        try
        {
            _beforeWriting?.Invoke();
            _beforeWriting = null;
            _provider.SaveData(file => Write(file, content));
            return null;
        }
        catch (Exception failure)
        {
            // Whatever fails here is told on the main thread; on a worker thread it would end the program.
            return failure;
        }
    }

    private void Write(Stream file, Action<TextWriter> content)
    {
        if (_crypt is null)
            WriteText(file);
        else
            _crypt.Encrypt(file, WriteText);

        void WriteText(Stream target)
        {
            using var writer = new StreamWriter(target, PlainUtf8, leaveOpen: true);
            content(writer);
        }
    }

    private bool Finish(Exception? failure)
    {
        if (failure is not null)
        {
            // Each new attempt fails in the same way, so only the first is told.
            if (!_isFailing)
                TellNotWritten(failure);

            _isFailing = true;
            OnNotWritten();
            return false;
        }

        _isFailing = false;
        if (!GameLoop.IsRunning || !GameLoop.Current.IsQuitting)
            OnSaved?.Invoke();

        return true;
    }

    private void TellNotWritten(Exception failure)
    {
        if (failure is IOException or UnauthorizedAccessException)
            Debug.LogError($"{LogInfo}Could not write: {failure.GetType().Name}, {failure.HResult & 0xFFFF}. The previous save is kept.");
        else
            Debug.LogException(failure);

        SaveProblems.Report(SaveProblemKind.NotWritten, UniqueSaveID);
    }

    private void Tell(SaveProblemKind problem)
    {
        Debug.LogError($"{LogInfo}The save had a problem: {problem}.");
        SaveProblems.Report(problem, UniqueSaveID);
    }

    private readonly record struct Found(string? Json, SaveProblemKind? Problem);
}
