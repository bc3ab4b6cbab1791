namespace Tesk.Core.Utils;

/// <summary>Turns paths below the game's content into paths of the machine, and back.</summary>
public static class PathUtility
{
    /// <summary>The path below the game's content as a path of this machine.</summary>
    public static string GetAbsolutePath(string projectPath) => Engine.Content.PathOf(projectPath);

    /// <summary>The path below the game's content; empty for files elsewhere.</summary>
    public static string GetProjectRelativePath(string absolutePath)
    {
        string relative = ConvertPathSeparator(Path.GetRelativePath(Engine.Content.Folder, absolutePath));
        return relative.StartsWith("..", StringComparison.Ordinal) || Path.IsPathRooted(relative) ? "" : relative;
    }

    public static string GetFullPathWithoutExtension(string path) =>
        Path.Combine(Path.GetDirectoryName(path) ?? "", Path.GetFileNameWithoutExtension(path));

    public static string ConvertPathSeparator(string path) => path.Replace('\\', '/');
}
