using Engine.Objects;
using Entities.Global;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials;

namespace Entities.Tests.Run;

/// <summary>Somebody who has done all tutorials. Tests and scenes about anything else begin with this player.</summary>
public static class SeasonedPlayer
{
    public static SceneLoading StartGame()
    {
        GameStart.Register();
        AGame.AddOnServiceCallback<ITutorialsManager>(static tutorials => tutorials.SetAllTutorialFlagsCompleted(true));
        return Engine.Objects.Scenes.Current.Load(GameStart.PATH);
    }
}
