using System.Diagnostics.CodeAnalysis;

namespace Tesk.Saving;

/// <summary>
/// Where the text of one save lies. It changes as a whole or not at all, and the version before it stays at hand. All
/// operations may be called from any thread, one at a time, and fail as files do.
/// </summary>
public interface IPersistenceProvider : IDisposable
{
    bool Load([NotNullWhen(true)] out string? data);

    void SaveData(Action<Stream> write);

    /// <summary>Puts the version before in the place of one that is gone.</summary>
    /// <returns>False when there is none.</returns>
    bool RestorePrevious();

    /// <summary>Copies the current version under a name that nothing overwrites.</summary>
    void BackupData();

    /// <summary>Moves the current version away in the same manner.</summary>
    void SetAside();

    void DeleteData();
}
