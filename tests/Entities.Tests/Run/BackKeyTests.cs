using Engine.Input;
using Entities.Level.Windows;
using Entities.View;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.View.Screens;
using Tesk.View.Windows;

namespace Entities.Tests.Run;

public sealed class BackKeyTests
{
    [Fact]
    public void It_pauses_a_run_and_lets_it_go_on()
    {
        using var game = new GameSession();
        game.Play();
        PressBack(game);
        Assert.IsType<PauseWindowController>(AGame.Service<WindowManager>()!.WindowDetailInFocus?.WindowController);
        PressBack(game);
        Assert.Null(AGame.Service<WindowManager>()!.WindowDetailInFocus);
    }

    [Theory]
    [InlineData("Loadout")]
    [InlineData("Talents")]
    public void It_leads_home_from_the_other_menus(string screen)
    {
        using var game = new GameSession();
        AGame.Service<WorldManager>()!.HighestStageIndexCompleted = 1;
        game.StepSeconds(2);
        new ScriptedPointer().Click("Home/" + screen);
        game.StepUntil(() => AGame.Service<ScreenManager>()!.CurrentScreenID == screen, "the screen had opened");
        game.StepSeconds(1);
        PressBack(game);
        Assert.Equal("Home", AGame.Service<ScreenManager>()!.CurrentScreenID);
    }

    [Fact]
    public void It_asks_at_home_before_the_game_ends()
    {
        using var game = new GameSession();
        game.StepSeconds(1);
        PressBack(game);
        Assert.IsType<ConfirmationWindow>(AGame.Service<WindowManager>()!.WindowDetailInFocus?.WindowController);
        PressBack(game);
        Assert.Null(AGame.Service<WindowManager>()!.WindowDetailInFocus);
    }

    private static void PressBack(GameSession game)
    {
        Keys.Press(Keys.BACK);
        game.StepFrames();
        Keys.Release(Keys.BACK);
        game.StepSeconds(1);
    }
}
