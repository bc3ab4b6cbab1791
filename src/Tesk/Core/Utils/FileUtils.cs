namespace Tesk.Core.Utils;

/// <summary>Tells the size of a file in the unit that suits it.</summary>
public static class FileUtils
{
    private static readonly string[] Units = ["B", "KB", "MB", "GB", "TB", "PB", "EB"];

    /// <summary>"1.5 KB".</summary>
    public static string GetReadableBytesSize(long bytes)
    {
        if (bytes < 1024)
            return $"{bytes} {Units[0]}";

        // Whole steps first: the last one alone has decimals, and never rounds up to the next unit.
        int unit = 1;
        for (; bytes >= 1 << 20; bytes >>= 10)
            unit++;

        return $"{bytes / 1024d:0.###} {Units[unit]}";
    }
}
