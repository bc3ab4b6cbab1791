using Entities.Level;
using Entities.Level.LevelStates;
using Entities.Loadout;
using Tesk.Core.GlobalManager;
using Tesk.View.Screens;

namespace Entities.Tests.Run;

public sealed class RunTests
{
    [Fact]
    public void TheGameStartsAtHomeAndARunOpensOnABoardWithTheShipsTower()
    {
        using var game = new GameSession();
        Assert.Equal("Home", AGame.Service<ScreenManager>()!.CurrentScreenID);
        game.Play();
        Assert.Equal(LevelStateType.Build, game.Phase);
        Assert.Equal(AGame.Service<LoadoutManager>()!.CurrentHero.FixedTower, Assert.Single(game.Level.GridTowers).Definition);
        Assert.Equal(GameplayGlobalData.DepotTowerCount, game.Level.DepotTowers.Count);
    }
}
