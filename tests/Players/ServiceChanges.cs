using Engine.Assets;
using Engine.Objects;
using Tesk.Loader;

namespace Players;

/// <summary>Changes services before they load. Call it when a game starts; the next one has the original services again.</summary>
internal static class ServiceChanges
{
    public static void Change<T>(this Template<T> service, Action<T> change) where T : Component
    {
        var services = Assets.All<LoadGroupDefinition>().Select(static group => group._Services)
            .First(all => all.Exists(other => other.Name == service.Name));
        int index = services.FindIndex(other => other.Name == service.Name);
        var previous = services[index];
        services[index] = new Template<T>(service.Name, () =>
        {
            var instance = previous.Build().Find<T>()!;
            change(instance);
            return instance;
        });
    }
}
