using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Controls;
using Entities.View;
using Players;
using Testing;

namespace Entities.Tests.View;

public sealed class UnreadableTextTests
{
    /// <summary>A bar covers the beginning of the text at the lower end of a list.</summary>
    [Theory]
    [InlineData(500, false)]
    [InlineData(0, true)]
    public void A_bar_may_cover_a_text_that_players_can_scroll_up(float hiddenHeight, bool isUnreadable)
    {
        using var game = new HeadlessGame();
        var canvas = new SceneObject("Screen", isRectangle: true);
        canvas.Add(new Canvas());
        game.Loop.Scenes.Active.Add(canvas);
        var list = Kit.Box(canvas, "List").AtBottom(0, 100, 300, 200);
        var content = Kit.Box(list, "Content").AtBottom(0, -hiddenHeight, 300, 1000);
        list.Add(new ScrollView());
        Kit.Box(content, "Price").Add(new Label { Text = "300 gems", FontSize = 20 }).AtBottom(0, hiddenHeight, 200, 30);
        Kit.Box(canvas, "Bar").Add(new Image()).AtBottom(0, 0, 100, 130);
        game.StepFrames();
        Assert.Equal(isUnreadable, UnreadableText.FindAll().Count > 0);
    }
}
