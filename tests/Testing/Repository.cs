namespace Testing;

/// <summary>The folder in which the tests were built, for those that look at the sources.</summary>
public static class Repository
{
    public static string Root { get; } = Find();

    private static string Find()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Zorvane.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("The tests run outside of the repository.");

        return folder;
    }
}
