using System.Diagnostics.CodeAnalysis;
using Engine.Device;

namespace Tesk.Saving;

/// <summary>Keeps a save in a file.</summary>
public sealed class FileSystemPersistenceProvider(string filePath) : IPersistenceProvider
{
    public bool Load([NotNullWhen(true)] out string? data)
    {
        FileGroup.Recover(StandardPaths.SaveDataDirectory);
        data = File.Exists(filePath) ? File.ReadAllText(filePath) : null;
        return data is not null;
    }

    public void SaveData(Action<Stream> write) => WholeFile.Write(filePath, write);

    public bool RestorePrevious()
    {
        string previous = filePath + WholeFile.PREVIOUS;
        if (!File.Exists(previous))
            return false;

        File.Move(previous, filePath);
        return true;
    }

    public void BackupData()
    {
        if (File.Exists(filePath))
            WholeFile.CopyAside(filePath);
    }

    public void SetAside()
    {
        if (File.Exists(filePath))
            WholeFile.SetAside(filePath);
    }

    public void DeleteData()
    {
        File.Delete(filePath + WholeFile.PREVIOUS);
        File.Delete(filePath);
    }

    public void Dispose()
    {
    }
}
