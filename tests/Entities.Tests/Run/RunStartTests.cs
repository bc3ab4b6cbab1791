using Entities.Level;
using Entities.Level.LevelStates;
using Entities.Loadout;
using Tesk.Core.GlobalManager;
using Tesk.View.Screens;

namespace Entities.Tests.Run;

public sealed class RunStartTests
{
    [Fact]
    public void The_game_starts_at_home_and_a_run_opens_on_a_board_with_the_ships_tower()
    {
        using var game = new GameSession();
        Assert.Equal("Home", AGame.Service<ScreenManager>()!.CurrentScreenID);
        game.Play();
        Assert.Equal(LevelStateType.Build, game.Phase);
        Assert.Equal(AGame.Service<LoadoutManager>()!.CurrentHero.FixedTower, Assert.Single(game.Level.GridTowers).Definition);
        Assert.Equal(GameplayGlobalData.DepotTowerCount, game.Level.DepotTowers.Count);
    }
}
