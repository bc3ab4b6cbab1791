using Engine.Frames;
using Engine.Objects;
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

    [Fact]
    public void A_bar_keeps_up_with_a_unit_that_is_hit_all_the_time()
    {
        using var game = new HeadlessGame();
        var bar = game.Add(new Slider { Value = 1 });
        var animation = new BarAnimation(bar, seconds: .3f);
        float health = 1;
        GameLoop.Current.AddHandler(FramePoint.Frame, () => animation.MoveTo(health -= .01f));
        for (int frame = 0; frame < 90; frame++)
        {
            game.StepFrames();
            Assert.InRange(bar.Value, health, health + .2f);
        }
    }
}
