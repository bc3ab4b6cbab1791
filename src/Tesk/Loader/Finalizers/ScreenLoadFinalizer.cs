using Tesk.Core.GlobalManager;
using Tesk.DataStructures.Variables;
using Tesk.View;
using Tesk.View.Screens;
using Tesk.View.Windows;

namespace Tesk.Loader.Finalizers;

/// <summary>Opens the first screen.</summary>
public class ScreenLoadFinalizer : ILoadFinalizer
{
    public ScreenDefinition? _Screen;

    public virtual async Task<bool> TryFinalizeLoad()
    {
        if (_Screen is null)
            return false;

        // Without a first screen the player would look at nothing.
        var screens = await AGame.WaitForService<ScreenManager>();
        if (!await screens.ChangeScreenAsync(_Screen))
            throw new ViewSystemException($"The first screen '{_Screen.ID}' could not be opened.");

        return true;
    }
}

/// <summary>Opens a window over the first screen.</summary>
public sealed class WindowOnScreenLoadFinalizer : ScreenLoadFinalizer
{
    public WindowDefinition? _Window;

    public override async Task<bool> TryFinalizeLoad()
    {
        if (!await base.TryFinalizeLoad() || _Window is null)
            return false;

        var windows = await AGame.WaitForService<WindowManager>();
        windows.OpenWindowOnRoot(_Window);
        return true;
    }
}

/// <summary>Opens a first screen that counts how often it was shown.</summary>
public sealed class IntroLoadFinalizer : ScreenLoadFinalizer
{
    public required AVariable<int> _IntroPlayerIntVariable;

    public override Task<bool> TryFinalizeLoad()
    {
        if (_Screen is not null)
            _IntroPlayerIntVariable.Value++;

        return base.TryFinalizeLoad();
    }
}
