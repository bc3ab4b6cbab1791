namespace Tesk.Saving;

public static class PersistenceProviderFactory
{
    public static IPersistenceProvider Create(string path) => new FileSystemPersistenceProvider(path);
}
