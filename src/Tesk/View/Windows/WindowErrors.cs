using Tesk.Core.GlobalManager;

namespace Tesk.View.Windows;

/// <summary>Keeps a failing step of one window from harming the others.</summary>
internal static class WindowErrors
{
    /// <summary>
    /// A failure is logged with the window's name and told to the window service; the window's life goes on.
    /// </summary>
    /// <param name="method">Where it happens, for the log.</param>
    public static bool Guard(WindowDefinition? window, string method, Action step) =>
        TryRun(window, $" in method '{method}' - Read previous exception!", step);

    /// <param name="place">The rest of the log line behind the window's name.</param>
    public static bool TryRun(WindowDefinition? window, string place, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception failure)
        {
            Report(window, place, failure);
            return false;
        }
    }

    public static void Report(WindowDefinition? window, string place, Exception failure)
    {
        Debug.LogException(failure);
        Debug.LogError($"{WindowManager.LOG_HEADER}ERROR caught in window {window?.ID}{place}");
        AGame.Service<WindowManager>()?.DispatchException(failure);
    }
}
