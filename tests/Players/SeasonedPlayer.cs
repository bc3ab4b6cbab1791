using Engine.Objects;
using Entities.Global;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials;

namespace Players;

/// <summary>Somebody who has done all tutorials. Tests and scenes about anything else begin with this player.</summary>
public static class SeasonedPlayer
{
    public static SceneLoading StartGame()
    {
        GameStart.Register();
        AGame.AddOnServiceCallback<ITutorialsManager>(static tutorials => tutorials.SetAllTutorialFlagsCompleted(true));
        return Scenes.Current.Load(GameStart.PATH);
    }

    /// <summary>Both count from 0.</summary>
    /// <param name="completedStage">The last one that was won.</param>
    /// <param name="chosenStage">The one that the ship stands before.</param>
    public static void Reach(int completedStage, int chosenStage)
    {
        var world = AGame.Need<WorldManager>();
        world.HighestStageIndexCompleted = completedStage;
        world.SetCurrentStage(world.GetOrCreateStageInstance(chosenStage));
    }
}
