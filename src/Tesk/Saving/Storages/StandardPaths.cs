using Engine.Device;

namespace Tesk.Saving;

/// <summary>Knows where the saves of this device lie.</summary>
public static class StandardPaths
{
    /// <summary>The folder of all saves. It exists.</summary>
    public static string SaveDataDirectory => App.SaveFolder;
}
