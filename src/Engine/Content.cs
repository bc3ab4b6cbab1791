namespace Engine;

/// <summary>The files that come with the game: art, texts, data, sounds. They stand beside the program.</summary>
public static class Content
{
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <param name="name">The path below the content folder, with "/" on every system.</param>
    public static string PathOf(string name) => Path.Combine(Folder, name.Replace('/', Path.DirectorySeparatorChar));
}
