using Tesk.View.Windows;

namespace Tesk.Tests.View.Windows;

public sealed class WindowManagerTests
{
    [Fact]
    public void A_window_opens_takes_the_focus_and_hands_back_its_result()
    {
        var definition = WindowGame.Define<BaseWindowController>("Shop");
        using var game = new WindowGame(definition);
        WindowReturnData? returned = null;
        var detail = game.Manager.OpenWindowOnRoot(definition, onClosedCallback: data => returned = data);
        game.Game.StepUntil(() => detail.State == WindowState.Opened, 1);
        Assert.Equal(detail, game.Manager.WindowDetailInFocus);

        detail.WindowController!.CloseWindow(3);
        game.Game.StepFrames(2);
        Assert.True(returned!.TryCastResult<int>(out int result));
        Assert.Equal((3, 1), (result, returned.UniqueID));
        Assert.Equal(["Opening Shop", "Open Shop", "Closing Shop", "Closed Shop", "AllClosed"], game.Events);
        Assert.Empty(game.Manager.MainUI.Object.Children);
        Assert.Empty(game.Game.Errors);
    }
}
