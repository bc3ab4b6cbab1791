using Engine.Device;
using Tesk.View.Screens;
using Tesk.View.Windows;

namespace Tesk.View;

/// <summary>
/// Gives up preloading on a device that has run out of memory once, unless the player wants it all the same.
/// </summary>
public static class LowMemoryDetectionForPreload
{
    private const string OVERRIDE_KEY = "Preload_UserOverride";

    public static bool PreloadUserOverride
    {
        get => Preferences.GetInt(OVERRIDE_KEY) == 1;
        set
        {
            Preferences.SetInt(OVERRIDE_KEY, value ? 1 : 0);
            Preferences.Save();
        }
    }

    /// <summary>For the device, when memory runs short. Desktops never do.</summary>
    public static void OnLowMemory()
    {
        if (PreloadUserOverride)
        {
            Debug.LogWarning("Low memory detected! User had overriden the preload setting. -> No action");
            return;
        }

        Debug.LogWarning("Low memory detected! Setting preloads to false.");
        WindowManager.PreloadUserTurnedOn = false;
        ScreenManager.PreloadUserTurnedOn = false;
        GC.Collect();
    }
}
