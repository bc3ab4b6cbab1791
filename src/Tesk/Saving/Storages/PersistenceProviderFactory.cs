namespace Tesk.Saving;

/// <summary>Decides what keeps a save: a file, on every system.</summary>
public static class PersistenceProviderFactory
{
    public static IPersistenceProvider Create(string path) => new FileSystemPersistenceProvider(path);
}
