using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Testing;

namespace Engine.Tests.Ui;

public sealed class UIParticleSystemTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly SceneObject _canvas = new("Canvas", isRectangle: true);

    public UIParticleSystemTests()
    {
        _canvas.Add(new Canvas());
        _game.Loop.Scenes.Active.Add(_canvas);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Particles_on_a_canvas_are_in_front_of_what_is_behind_them_there()
    {
        new SceneObject("Panel", _canvas).Add(new Image());
        var element = new SceneObject("Element", _canvas);
        element.Rectangle.AnchoredPosition = new Vector2(100, 0);
        var graphic = element.Add(new UIParticleSystem());
        var particles = new ParticleSystem
        {
            Image = Art.White, IsAdditive = true, Bursts = { (0, 1) }, Lifetime = .5f, Size = 10, Fade = 0, Color = Color.FromRgb(0xFF0000),
        };

        // Effects that were made for the world have no rectangle.
        var effect = new SceneObject("Effect", isRectangle: false);
        effect.Add(particles);
        effect.SetParent(element, keepWorldPose: false);
        _game.StepFrames();
        Assert.DoesNotContain(particles, ARenderer.All);
        var vertices = Canvases.Current.DrawList.Vertices;
        Assert.Equal((new Vector2(360, 490), 0x000000FFu), (vertices[4].Position, vertices[4].Color));
        Assert.Equal(new Vector2(380, 470), vertices[6].Position);

        graphic.Enabled = false;
        _game.StepFrames();
        Assert.Equal(4, Canvases.Current.DrawList.VertexCount);
        graphic.Enabled = true;
        _game.StepSeconds(.6);
        Assert.Equal(4, Canvases.Current.DrawList.VertexCount);
    }

    [Fact]
    public void Particles_fall_in_canvas_units()
    {
        var element = new SceneObject("Element", _canvas);
        element.Add(new UIParticleSystem());
        element.Add(new ParticleSystem
        {
            Image = Art.White, Bursts = { (0, 1) }, Lifetime = 2, Size = 10, Acceleration = new Vector3(40, -200, 0),
        });
        _game.StepSeconds(1);
        var corner = Canvases.Current.DrawList.Vertices[0].Position;
        Assert.InRange(corner.X, 275, 285);
        Assert.InRange(corner.Y, 385, 395);
    }
}
