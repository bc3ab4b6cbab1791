using Engine.Objects;
using Tesk.RemoteConfig;
using Tesk.RemoteData;

namespace Entities.Outside;

/// <summary>The services by which the game hears from outside.</summary>
public static class OutsideServices
{
    public static readonly Template<RemoteDataManager> RemoteData = new("Services/RemoteData", static () =>
    {
        var root = new SceneObject("RemoteData");
        root.Add(new RemoteConfigProvider { ConfigInstance = new LocalRemoteConfigClient(RemoteConfigSettings.Instance.Source) });
        return root.Add(new RemoteDataManager());
    });
}
