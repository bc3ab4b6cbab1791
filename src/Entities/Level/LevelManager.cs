using Entities.Level.Attributes;
using Entities.Level.Saving;
using Tesk.Loader;
using Tesk.Modifiers;

namespace Entities.Level;

/// <summary>Owns a run from the press on "play" until the player is back.</summary>
public sealed partial class LevelManager : ALoadableServiceManager<LevelManager>
{
    public LevelSceneHandler? LevelSceneHandler { get; private set; }

    public LevelInstance? CurrentLevelInstance { get; set; }

    public PlayerVariables PlayerVariables { get; private set; } = new();

    public void SetSceneHandler(LevelSceneHandler? handler) => LevelSceneHandler = handler;

    protected override Task LoadRoutine(Action<float> progressCallback) => Task.CompletedTask;

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(ModifierManager));
    }
}
