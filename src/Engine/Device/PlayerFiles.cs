using Engine.Frames;
using Engine.Logging;

namespace Engine.Device;

/// <summary>All that a player has left on this device.</summary>
public static class PlayerFiles
{
    private static volatile bool _areErased;

    static PlayerFiles() => GameLoop.Started += static _ => _areErased = false;

    /// <summary>Deletes it for good. What the running game would still write is not written: the next start is a first one.</summary>
    /// <param name="keptFiles">Names of what is not the player's, without their endings.</param>
    /// <param name="keptPreferences">The same among the preferences.</param>
    public static void Erase(IReadOnlyCollection<string> keptFiles, IReadOnlyCollection<string> keptPreferences)
    {
        var kept = keptPreferences.Where(Preferences.Has).ToDictionary(static key => key, static key => Preferences.GetText(key));
        Preferences.DeleteAll();
        Preferences.Save();
        foreach (string file in Directory.GetFiles(App.SaveFolder, "*", SearchOption.AllDirectories))
        {
            if (!keptFiles.Contains(Path.GetFileName(file).Split('.')[0]) && !RunningGame.IsLock(file))
                Delete(file);
        }

        foreach (var (key, value) in kept)
            Preferences.SetText(key, value);

        Preferences.Save();
        _areErased = true;
    }

    internal static bool AreErased(string path) => _areErased && Path.GetFullPath(path).StartsWith(App.SaveFolder, StringComparison.Ordinal);

    private static void Delete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[{nameof(PlayerFiles)}] '{Path.GetFileName(file)}' cannot be deleted: {failure.Message}");
        }
    }
}
