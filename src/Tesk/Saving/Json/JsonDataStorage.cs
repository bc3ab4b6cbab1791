using Newtonsoft.Json;

namespace Tesk.Saving;

/// <summary>A save that keeps one object.</summary>
public class JsonDataStorage<T> : AJsonDataStorage where T : ASaveObject, new()
{
    private readonly JsonSerializer? _serializer;
    private T? _saveObject;

    /// <param name="autoLoad">Reads the file at once; otherwise the object holds defaults until it is loaded.</param>
    /// <param name="serializer">For a save with rules of its own.</param>
    public JsonDataStorage(
        string uniqueSaveID, string? kluc, bool autoLoad, string extension = "dat",
        IPersistenceProvider? provider = null, JsonSerializer? serializer = null)
        : base(uniqueSaveID, kluc, extension, provider)
    {
        _serializer = serializer;

        // Whoever comes too early hears of it now, and not only when there is a file to read.
        _ = Serializer;
        if (autoLoad)
            Load();
        else
            WriteDefaults();

        Data.OnInitialized();
    }

    public T Data => _saveObject ?? throw new ObjectDisposedException(LogInfo);

    public ASaveObject BaseSaveObject => Data;

    protected override ISavableObject SavedObject => Data;

    private JsonSerializer Serializer => _serializer ?? GlobalJsonSerializer;

    public override void WriteDefaults()
    {
        if (_saveObject is null)
        {
            _saveObject = new T { Storage = this };
            OnSaveObjectCreated(_saveObject);
        }

        _saveObject.WriteDefaults();
    }

    /// <summary>The object as text to be read by people.</summary>
    public string GetIndentedJsonString() => Serialize(indented: true);

    /// <summary>The text of a save without writing one.</summary>
    public string ExternalSaveData(bool disableEncryption = false, bool indented = false)
    {
        string text = Serialize(indented);
        return disableEncryption ? text : Encrypt(text);
    }

    /// <summary>Takes a text from elsewhere as if it had been in the file.</summary>
    public bool ExternalLoadData(string data, bool overrideExisting = true, bool disableEncryption = false) =>
        (disableEncryption || TryDecrypt(data, out data)) && ParseData(data, overrideExisting);

    protected override Action<TextWriter> TakeContent()
    {
        string json = Serialize();
        return writer =>
        {
            SaveStamp.WriteStart(writer, UniqueSaveID);
            if (json.Length > "{}".Length)
                writer.Write(',');

            writer.Write(json.AsSpan(1..^1));
        };
    }

    protected override bool ParseData(string data, bool overrideExisting)
    {
        if (!overrideExisting)
            DropSaveObject();

        if (_saveObject is null)
            WriteDefaults();

        try
        {
            Serializer.Populate(new StringReader(data), Data);
            return true;
        }
        catch (Exception failure) when (IsFaultOfText(failure))
        {
            // The text itself may hold secrets of a locked save; the message names the place in it.
            Debug.LogError($"{LogInfo}Failed to use all of the JSON text, length {data.Length}: {failure.Message}");
            return false;
        }
    }

    protected override void OnLoaded() => Data.OnLoaded();

    protected override void OnDisposing() => DropSaveObject();

    protected virtual void OnSaveObjectCreated(T saveObject)
    {
    }

    protected virtual void OnSaveObjectDisposed(T saveObject)
    {
    }

    private void DropSaveObject()
    {
        if (_saveObject is null)
            return;

        _saveObject.Storage = null;
        OnSaveObjectDisposed(_saveObject);
        _saveObject = null;
    }

    private string Serialize(bool indented = false) =>
        JsonDataStorageUtils.Serialize(Serializer, Data, typeof(T), indented);
}
