using Engine.Device;

namespace Tesk.Saving;

public static class StandardPaths
{
    /// <summary>The folder of all saves. It exists.</summary>
    public static string SaveDataDirectory => App.SaveFolder;
}
