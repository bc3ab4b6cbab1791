namespace Engine;

/// <summary>The files that come with the game: art, texts, data, sounds. They stand beside the program.</summary>
public static class Content
{
    /// <summary>What engine and framework bring along for every game, such as shaders and fonts.</summary>
    private static readonly string Basics = Path.Combine(AppContext.BaseDirectory, "basics");

    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <param name="name">The path below the content folder, with "/" on every system.</param>
    public static string PathOf(string name) => Path.Combine(Folder, name.Replace('/', Path.DirectorySeparatorChar));

    /// <summary>The game's own file, or the one that engine or framework bring along where it has none.</summary>
    public static string Find(string name)
    {
        string own = PathOf(name);
        string basic = Path.Combine(Basics, name.Replace('/', Path.DirectorySeparatorChar));
        return !File.Exists(own) && File.Exists(basic) ? basic : own;
    }
}
