using System.Security.Cryptography;
using System.Text;
using Engine.Frames;

namespace Tesk.Saving;

/// <summary>Writes the file, on another thread if asked.</summary>
public abstract partial class ADataStorage
{
    private static readonly UTF8Encoding PlainUtf8 = new(encoderShouldEmitUTF8Identifier: false);

    private Task<Exception?>? _writing;
    private Action? _beforeWriting;
    private bool _isFailing;

    /// <summary>After each successful write, but not while the program ends.</summary>
    public event Action? OnSaved;

    /// <summary>
    /// Writes at once. False when the storage was disposed or the disk refuses; then it is tried again later.
    /// </summary>
    public bool Save()
    {
        if (IsDisposed)
            return false;

        FinishReading();
        FinishWriting();
        return Finish(BeginSave()());
    }

    public bool SaveAsync(Action<ISavableObject>? callback = null)
    {
        if (IsDisposed || IsRefusedAsBusy("Save"))
            return false;

        Follow(GameLoop.Current.Background.Run(BeginSave()), callback);
        return true;
    }

    /// <summary>Takes what is to be saved as it is now. The returned call writes that, on any thread.</summary>
    /// <returns>Gives null when the file was written.</returns>
    public Func<Exception?> BeginSave()
    {
        Action<TextWriter> content;
        try
        {
            content = TakeContent();
        }
        catch
        {
            OnNotWritten();
            throw;
        }

        OnContentTaken();
        return () => TryWrite(content);
    }

    /// <summary>Sees to the outcome of a write that runs elsewhere.</summary>
    public void Follow(Task<Exception?> writing, Action<ISavableObject>? callback = null)
    {
        _writing = writing;
        GameLoop.Current.Background.WhenOver(writing, () =>
        {
            if (_writing == writing)
                FinishWriting();

            if (!IsDisposed)
                callback?.Invoke(SavedObject);
        });
    }

    /// <summary>Waits for the write that runs off the main thread and sees to its outcome.</summary>
    public void FinishWriting()
    {
        if (_writing is not { } writing)
            return;

        _writing = null;
        Finish(writing.GetAwaiter().GetResult());
    }

    /// <summary>
    /// Keeps a copy of the file as it is now before the next write: something in it could not be read.
    /// </summary>
    public void BackupData() => _beforeWriting ??= _provider.BackupData;

    /// <summary>Takes what is to be saved as it is now. The returned call writes that but for the last brace, on any thread.</summary>
    protected abstract Action<TextWriter> TakeContent();

    /// <summary>Each change from here on is a new one, also those that listeners of the save make.</summary>
    protected virtual void OnContentTaken()
    {
    }

    /// <summary>What was taken did not reach the disk.</summary>
    protected virtual void OnNotWritten()
    {
    }

    private Exception? TryWrite(Action<TextWriter> content)
    {
        // Taken at once: the main thread may ask for a copy while this one is being made.
        var before = Interlocked.Exchange(ref _beforeWriting, null);
        try
        {
            before?.Invoke();
            before = null;
            _provider.SaveData(file => Write(file, content));
            return null;
        }
        catch (Exception failure)
        {
            // Whatever fails here is told on the main thread; on a worker thread it would end the program.
            _beforeWriting ??= before;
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
            // Crypto streams that follow one another end together; the buffer keeps the seal in front of the end.
            using var hash = SHA256.Create();
            var buffer = new BufferedStream(target);
            using (var writer = new StreamWriter(new CryptoStream(buffer, hash, CryptoStreamMode.Write, leaveOpen: true), PlainUtf8))
                content(writer);

            buffer.Write(PlainUtf8.GetBytes(SaveStamp.MakeSeal(hash.Hash)));
            buffer.Flush();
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
            Debug.LogError($"{LogInfo}Could not write ({failure.GetType().Name}). The previous save is kept.");
        else
            Debug.LogException(failure);

        SaveProblems.Report(SaveProblemKind.NotWritten, UniqueSaveID);
    }
}
