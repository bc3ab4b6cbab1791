using System.Diagnostics;
using System.Globalization;
using Engine.Frames;
using Tesk.Core.GlobalManager;
using Tesk.Loader;

namespace Zorvane;

/// <summary>Tells how long the player waited for the first picture and for the first screen, and ends the game there.</summary>
internal sealed class StartTimes
{
    private bool _hasPicture;

    public void OnFrameShown()
    {
        if (!_hasPicture)
            Tell("first picture");

        _hasPicture = true;
        if (!AGame.IsLoaded || AGame.Service<IGameLoader>() is not null || GameLoop.Current.IsQuitting)
            return;

        Tell("home");
        GameLoop.Current.Quit();
    }

    /// <summary>Milliseconds since the process began, and those in which processors worked for it: the main thread's, and all.</summary>
    private static void Tell(string moment)
    {
        using var process = Process.GetCurrentProcess();
        var main = process.Threads.Cast<ProcessThread>().First(thread => thread.Id == process.Id);
        double wall = (Clock.LocalNow - process.StartTime).TotalMilliseconds;
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{moment}: {wall:0} ms, main thread {main.TotalProcessorTime.TotalMilliseconds:0}, all threads {process.TotalProcessorTime.TotalMilliseconds:0}, memory {process.WorkingSet64 / 1e6:0} MB"));
    }
}
