using Engine.Input;
using Entities.Messages;
using Entities.Navigation;
using Entities.Tests.Run;

namespace Entities.Tests.Navigation;

public sealed class NavigationTests
{
    [Fact]
    public void Only_the_open_tab_is_lit_and_locked_ones_say_so()
    {
        using var game = new GameSession();
        var bar = game.Find<NavigationController>();
        new ScriptedPointer().Click("Home/Shop");
        game.StepSeconds(.5);
        Assert.Equal(["Home"], bar._Buttons.Where(static button => button.Selected).Select(static button => button.ScreenDefinition!.ID));
        Assert.Single(game.Loop.Scenes.FindAll<MessageController>());
    }

    [Fact]
    public void The_bar_leaves_with_the_menus()
    {
        using var game = new GameSession();
        var bar = game.Find<NavigationController>();
        Assert.True(bar._Root.IsActive);
        game.Play();
        Assert.False(bar._Root.IsActive);
    }
}
