using Entities.Level;
using Entities.Level.Depot;
using Entities.Level.LevelContext;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.Loader;
using Tesk.Tutorials.CompletionFlags;

namespace Entities.Tutorials;

/// <summary>Leads a new player straight into the first run, where the first tutorial begins.</summary>
public sealed class TutorialLoadFinalizer : ILoadFinalizer
{
    public TutorialFlag _Flag = null!;

    /// <summary>The very first cards, so that every player begins with weapons and two that merge.</summary>
    public DepotQueueEntry _FirstHand = new();

    public async Task<bool> TryFinalizeLoad()
    {
        if (_Flag.IsCompleted || AGame.Service<LevelManager>() is not { } levels || AGame.Service<WorldManager>() is not { } world)
            return false;

        // A run that was left is offered like any other. Whoever does not want it begins anew, and not at the menu.
        if (!await levels.TryContinueUnfinishedLevel())
        {
            levels.LevelStateChanged.AddOnce(_ => levels.LevelSceneHandler!.DepotController.AddTowersToQueue(_FirstHand));
            await levels.StartLevelAsync(new WorldLevelContext(world.GetCurrentStage().StageInstance));
        }

        return true;
    }
}
