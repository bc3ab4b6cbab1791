using System.Diagnostics.CodeAnalysis;

namespace Tesk.Saving;

/// <summary>Which of the versions that lie side by side is meant.</summary>
public enum SaveCopy
{
    Current,

    /// <summary>The version before the current one.</summary>
    Previous,

    /// <summary>A later version of the game wrote it, and it waits for that one to come back.</summary>
    Newer,
}

/// <summary>
/// Where the text of one save lies. It changes as a whole or not at all, and the version before it stays at hand. All
/// operations may be called from any thread, one at a time, and fail as files do.
/// </summary>
public interface IPersistenceProvider : IDisposable
{
    bool Load([NotNullWhen(true)] out string? data, SaveCopy copy = SaveCopy.Current);

    void SaveData(Action<Stream> write);

    /// <summary>Puts another copy in the place of the current one, which is set aside. Does nothing when it is gone.</summary>
    void Use(SaveCopy copy);

    /// <summary>Copies the current version under a name that nothing overwrites.</summary>
    void BackupData();

    /// <summary>Moves a copy away in the same manner, if it is there.</summary>
    void SetAside(SaveCopy copy = SaveCopy.Current);

    /// <summary>Makes the current version the newer one.</summary>
    void KeepForNewerGame();

    void DeleteData();
}
