using Tesk.Core.GlobalManager;
using Tesk.Utils;
using Tesk.View.Windows;

namespace Tesk.DeepLinking.Preparers;

/// <summary>Lets the game load first.</summary>
public sealed class AppLoadedPreparer : AAppStatePreparer
{
    /// <summary>Whether only links count that have started the game.</summary>
    public bool _RequireLoading;

    public override async Task<bool> TryPrepareState()
    {
        if (AGame.IsLoaded)
            return !_RequireLoading;

        await AsyncTaskUtils.WaitForCallback(done => AGame.WhenLoadedPromise.Then(done));
        return true;
    }
}

/// <summary>Takes all windows off the screen.</summary>
public sealed class CloseAllWindowsPreparer : AAppStatePreparer
{
    public bool _Immediately;
    public bool _WaitForCloseAnimation;

    public override async Task<bool> TryPrepareState()
    {
        if (AGame.Service<WindowManager>() is not { } windows)
            return true;

        if (_Immediately)
        {
            windows.CloseAllWindowsImmediately();
            return true;
        }

        var closing = Task.WhenAll(windows.OpenedWindows.Select(static window => window.WaitForClosed()));
        windows.CloseAllWindows();
        if (_WaitForCloseAnimation)
            await closing;

        return true;
    }
}
