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

    /// <summary>The text is in a row that scrolls sideways, at the lower end of a list. No scrolling helps if the row isn't high enough.</summary>
    [Theory]
    [InlineData(-50, 10, false)]
    [InlineData(10, 10, false)]
    [InlineData(10, 85, true)]
    public void A_text_may_be_cut_where_players_can_scroll(float x, float y, bool isUnreadable)
    {
        using var game = new HeadlessGame();
        var canvas = new SceneObject("Screen", isRectangle: true);
        canvas.Add(new Canvas());
        game.Loop.Scenes.Active.Add(canvas);
        var list = Kit.Box(canvas, "List").AtBottom(0, 100, 300, 200);
        var row = Kit.Box(Kit.Box(list, "Content").AtBottom(0, -20, 300, 1000), "Row").AtBottom(0, 0, 300, 100);
        list.Add(new ScrollView());
        var content = Kit.Box(row, "Content").AtBottom(0, 0, 900, 100);
        row.Add(new ScrollView { ScrollsHorizontally = true, ScrollsVertically = false });
        Kit.Box(content, "Name").Add(new Label { Text = "Launch pack", FontSize = 20 }).AtBottom(x, y, 200, 30);
        game.StepFrames();
        Assert.Equal(isUnreadable, UnreadableText.FindAll().Count > 0);
    }
}
