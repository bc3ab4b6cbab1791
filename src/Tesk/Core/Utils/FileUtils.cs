namespace Tesk.Core.Utils;

public static class FileUtils
{
    private static readonly string[] Units = ["B", "KB", "MB", "GB", "TB", "PB", "EB"];

    /// <summary>"1.5 KB".</summary>
    public static string GetReadableBytesSize(long bytes)
    {
        double size = bytes;
        int unit = 0;
        for (; size >= 1024; size /= 1024)
            unit++;

        return $"{size:0.###} {Units[unit]}";
    }
}
