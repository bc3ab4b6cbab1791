using System.Numerics;
using Engine.Frames;
using Engine.Objects;
using Entities.View;
using Entities.View.Shell;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;
using Testing;

namespace Entities.Tests.View.Shell;

public sealed class ShellTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public ShellTests() => _game.Add(new DefaultGame());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_text_is_written_letter_by_letter_whatever_the_speed_of_the_game()
    {
        var root = new SceneObject("Text", isRectangle: true);
        var text = Kit.Text(root, new string('a', 20));
        var writer = root.Add(new TypewriterEffectFromLocalizedText { _Text = text });
        Scenes.Current.Active.Add(root);
        Time.Scale = 2;
        writer.PlayTypewriterEffect();
        _game.StepSeconds(.5);
        Assert.InRange(text.VisibleLetters, 8, 11);
        writer.PlayTypewriterEffect();
        Assert.Equal(1, text.VisibleLetters);
        _game.StepSeconds(1.5);
        Assert.Equal(20, text.VisibleLetters);
    }

    [Theory]
    [InlineData(1.5f, -.2f, 1, 0)]
    [InlineData(.25f, .75f, .25f, .75f)]
    public void An_anchor_stays_within_the_picture(float x, float y, float storedX, float storedY)
    {
        var anchor = _game.Add(new ViewportAnchor());
        anchor.SetAnchorPoint(new Vector2(x, y));
        Assert.Equal(new Vector2(storedX, storedY), anchor._AnchorPoint.Value);
    }
}
