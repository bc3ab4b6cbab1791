using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine.Device;

namespace Tesk.Utils.Helpers;

/// <summary>Whole files of text.</summary>
public static class FileHelper
{
    /// <summary>Why the file cannot be opened alone; null when it can.</summary>
    public static Exception? IsFileLocked(string filepath)
    {
        try
        {
            using var opened = new FileStream(filepath, FileMode.Open, FileAccess.Read, FileShare.None);
            return null;
        }
        catch (UnauthorizedAccessException failure)
        {
            Debug.LogError("Unauthorized file access!");
            return failure;
        }
        catch (FileNotFoundException failure)
        {
            Debug.LogError($"File not found! Filepath: {filepath}");
            return failure;
        }
        catch (IOException failure)
        {
            return failure;
        }
    }

    public static bool LoadData(string path, [NotNullWhen(true)] out string? data)
    {
        data = File.Exists(path) ? File.ReadAllText(path) : null;
        return data is not null;
    }

    /// <summary>Makes the folder too. The file holds all of the text or stays as it was.</summary>
    public static void SaveData(string path, string data) => WholeFile.Write(path, Encoding.UTF8.GetBytes(data));

    /// <summary>Letter case plays no part.</summary>
    public static bool ArePathsEqual(string path1, string path2) =>
        string.Equals(Path.GetFullPath(path1), Path.GetFullPath(path2), StringComparison.OrdinalIgnoreCase);
}
