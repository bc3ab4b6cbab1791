using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Tesk.Render;
using Tesk.Tutorials;
using Tesk.Utils.VisualPresets;

namespace Tesk.Tests.Tutorials;

/// <summary>What a step of a tutorial shows.</summary>
public sealed class TutorialViewTests : IDisposable
{
    private readonly TeskGame _game = new();
    private readonly SceneObject _canvas;

    public TutorialViewTests()
    {
        _canvas = _game.Loop.Scenes.Active.Add("Canvas", isRectangle: true);
        _canvas.Add(new Canvas());
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_step_has_a_picture_and_a_look_of_its_own()
    {
        var color = new ColorVisualID { _UniqueID = "panel" };
        var panel = AddRectangle("Bubble").Add(new Image());
        var picture = AddRectangle("Picture").Add(new Image());
        var bubble = panel.Object.Add(new TutorialBubbleController
        {
            _Group = panel.Object.Add(new CanvasGroup()), _BubbleText = AddRectangle("Text").Add(new Label()).Object.Add(new LocalizedLabel()),
            _BubbleImage = picture, _DefaultVisual = Tint(Color.Black),
            _VisualDisplay = new VisualSwitcherBundle(new ColorVisualSwitcher { _Elements = [new(panel, color)] }),
        });
        var prize = Art.Sprite("effects/ring");
        var look = new VisualPresetDefinedBundle { _Definitions = [new VisualPresetDefinition { _Bundle = Tint(Color.White) }] };
        bubble.ShowBubble(new Step { _BubbleTextLocalized = new("Book/Prize"), _BubbleSprite = prize, _VisualPreset = look });
        Assert.Equal((Color.White, true, prize), (panel.Color, picture.IsActiveAndEnabled, picture.Sprite));
        bubble.ShowBubble(new Step { _BubbleTextLocalized = new("Book/Next") });
        Assert.Equal((Color.Black, false), (panel.Color, picture.IsActiveAndEnabled));

        VisualPresetBundle Tint(Color value)
        {
            var preset = new ColorVisualPreset();
            preset.Set(color, value);
            return new VisualPresetBundle(preset);
        }
    }

    [Fact]
    public void An_object_in_the_world_is_lit_up_as_large_as_it_is()
    {
        var camera = _game.Loop.Scenes.Active.Add("Camera").Add(new Camera());
        camera.Transform.Position = new Vector3(0, 0, -20);
        var screen = AddRectangle("Screen").Rectangle;
        screen.Fill();
        var ship = _game.Loop.Scenes.Active.Add("Ship");
        Assert.Equal(new Vector2(110), ship.GetRectWithin(screen).Size);

        var bounds = ship.Add(new BoundsProvider { _Center = new Vector3(4, 0, 0), _Size = new Vector3(8, 2, 0) });
        var area = ship.GetRectWithin(screen);
        Assert.Equal(4, area.Width / area.Height, 3);
        Assert.Equal(0, area.Min.X, 2);
        bounds._Size *= 2;
        Assert.Equal(2 * area.Width, ship.GetRectWithin(screen).Width, 2);
    }

    private SceneObject AddRectangle(string name) => new(name, _canvas, isRectangle: true);

    private sealed class Step : ATutorialStep;
}
