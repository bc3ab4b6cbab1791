using Engine.Ui.Controls;
using Entities.Level.Units;
using Testing;

namespace Entities.Tests.Level.Units;

public sealed class BarAnimationTests
{
    /// <summary>In a crowded battle, dozens of bars change in every frame.</summary>
    [Fact]
    public void A_bar_follows_every_change_without_allocating()
    {
        using var game = new HeadlessGame();
        var bar = game.Add(new Slider());
        var animation = new BarAnimation(bar, seconds: .3f);
        animation.MoveTo(1);
        game.StepSeconds(.15);
        Assert.InRange(bar.Value, .3f, .7f);

        Assert.Equal(0, Allocations.Measure(() => animation.MoveTo(.2f)));
        game.StepSeconds(.4);
        Assert.Equal(.2f, bar.Value);

        animation.MoveTo(1);
        animation.JumpTo(.6f);
        game.StepSeconds(.4);
        Assert.Equal(.6f, bar.Value);
    }
}
