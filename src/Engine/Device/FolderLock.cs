using System.Diagnostics;

namespace Engine.Device;

/// <summary>
/// Lets one program at a time change the files of a folder that several share. The system lets go after a kill. For worker
/// threads: it waits.
/// </summary>
public static class FolderLock
{
    private const string NAME = "in-use.lock";
    private const int PAUSE_MILLISECONDS = 5;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <exception cref="IOException">The folder is gone, or others don't let go of it.</exception>
    public static IDisposable Take(string folder)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                return new FileStream(Path.Combine(folder, NAME), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException failure) when (failure is not DirectoryNotFoundException && watch.Elapsed < Patience)
            {
#pragma warning disable RS0030 // Another program has it; no frame of this one would tell when it is free.
                Thread.Sleep(PAUSE_MILLISECONDS);
#pragma warning restore RS0030
            }
        }
    }
}
