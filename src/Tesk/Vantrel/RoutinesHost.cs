using Engine.Frames;
using Engine.Objects;

namespace Tesk.Vantrel;

/// <summary>What the portal is asked lives as long as this object: to the end of the game, whatever scene is open.</summary>
public sealed class RoutinesHost : Component
{
    private static RoutinesHost? _instance;

    static RoutinesHost() => GameLoop.Ended += static () => _instance = null;

    public static RoutinesHost Instance => _instance.Exists() ? _instance : _instance = Create();

    /// <summary>Ends with the game.</summary>
    public CancellationToken Life => LifeToken;

    private static RoutinesHost Create()
    {
        var host = new SceneObject(nameof(RoutinesHost));
        Scenes.Current.Kept.Add(host);
        return host.Add<RoutinesHost>();
    }
}
