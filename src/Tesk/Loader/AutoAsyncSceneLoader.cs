using Engine.Frames;
using Engine.Objects;

namespace Tesk.Loader;

/// <summary>Whether a new scene takes the place of the others or joins them.</summary>
public enum LoadSceneMode
{
    /// <summary>In place of the scenes that are open.</summary>
    Single = 0,
    Additive = 1,
}

/// <summary>Opens another scene as soon as its own one runs.</summary>
public sealed class AutoAsyncSceneLoader : Component
{
    public string _SceneToLoad = "";
    public LoadSceneMode _LoadSceneMode;

    /// <summary>Whether the new scene takes the objects that are created from then on.</summary>
    public bool _ActivateOnLoad = true;

    protected override void OnStart() => Load().Forget(nameof(AutoAsyncSceneLoader));

    private async Task Load()
    {
        var scenes = Scenes.Current;
        var scene = await scenes.Load(_SceneToLoad).Task;
        if (_ActivateOnLoad)
            scenes.Activate(scene);

        if (_LoadSceneMode == LoadSceneMode.Additive)
            return;

        foreach (var other in scenes.Open.Where(other => other != scene).ToArray())
            await scenes.Unload(other);
    }
}
