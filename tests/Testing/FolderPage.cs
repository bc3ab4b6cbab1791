using System.Text.RegularExpressions;

namespace Testing;

/// <summary>The README.md of a folder, whose tables list the folders in it.</summary>
public static partial class FolderPage
{
    /// <param name="folder">Relative to the repository.</param>
    /// <returns>The names from top to bottom. A line can list several.</returns>
    public static string[] ReadFolders(string folder)
    {
        string page = File.ReadAllText(Path.Combine(Repository.Root, folder, "README.md"));
        return [.. FirstCell().Matches(page).SelectMany(static cell => Name().Matches(cell.Value)).Select(static name => name.Value)];
    }

    [GeneratedRegex(@"^\| `[^|]+", RegexOptions.Multiline)]
    private static partial Regex FirstCell();

    [GeneratedRegex(@"[\w-]+")]
    private static partial Regex Name();
}
