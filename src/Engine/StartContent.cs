using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Audio;
using Engine.Device;
using Engine.Drawing;
using Engine.Frames;
using Engine.Physics;
using Engine.Tweening;

namespace Engine;

/// <summary>
/// Reads the content that a start needs on other threads, while the window opens: all assets, and the pictures that the last start
/// has shown. A list of them that is missing or wrong only takes time.
/// </summary>
public static class StartContent
{
    private const string FILE = "start-icons.txt";

    /// <summary>They join each new game, on the thread that first uses them. It has to be this one.</summary>
    private static readonly Type[] PartsOfGames =
        [typeof(Preferences), typeof(LocalNotificationCenter), typeof(PlayerFiles), typeof(Sounds), typeof(Tweens), typeof(PhysicsWorld)];

    private static string? FilePath => App.CacheFolder is { } folder ? Path.Combine(folder, FILE) : null;

    /// <param name="icon">The first picture of all.</param>
    public static void Prepare(string icon)
    {
        foreach (var part in PartsOfGames)
            RuntimeHelpers.RunClassConstructor(part.TypeHandle);

        KeptPictures.Prepare();
#pragma warning disable RS0030 // There is no game yet that could wait for it.
        Task.Run(Assets.Assets.Prepare);
        Task.Run(static () => Templates.All);
        Task.Run(() => Art.Prepare(ReadList().Prepend(icon)));
#pragma warning restore RS0030
    }

    /// <summary>Call when the first screen is there.</summary>
    public static void Remember()
    {
        if (FilePath is not { } path)
            return;

        KeptPictures.Close();
        string[] names = Art.Names;
        GameLoop.Current.Background.Run(() =>
        {
            if (!ReadList().SequenceEqual(names))
                File.WriteAllLines(path, names);
        });
    }

    private static string[] ReadList()
    {
        try
        {
            return FilePath is { } path && File.Exists(path) ? File.ReadAllLines(path) : [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }
}
