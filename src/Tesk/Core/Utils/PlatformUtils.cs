using Engine.Device;

namespace Tesk.Core.Utils;

public static class PlatformUtils
{
    /// <summary>The platform that the game's data is chosen for.</summary>
    public static AppPlatform GetCurrentBuildTarget() => App.Platform;
}
