namespace Tesk.Saving;

/// <summary>Something that can be asked to write itself.</summary>
public interface ISavableObject
{
    /// <returns>False when nothing was written.</returns>
    bool Save();

    /// <summary>Takes the content now and writes it off the main thread; then calls back on it.</summary>
    /// <returns>False when it did not begin.</returns>
    bool SaveAsync(Action<ISavableObject>? callback = null);
}

/// <summary>The object that a storage keeps.</summary>
public interface ISaveObject : ISavableObject
{
    void WriteDefaults();
}
