using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Layout;
using Entities.View;
using Tesk.CustomUI.Progress.ProgressBars;
using Tesk.TweenAnimations.Actions;

namespace Scenes.Drawing;

/// <summary>
/// Sprites in the world: bars that keep their ends, a colour for each corner, and masks. Debug lines through a box. On a canvas, particles
/// behind a panel, in front of it and cut off by its edge, and letters that glow or fade.
/// </summary>
public sealed class SpritesScene : AVisualScene
{
    protected override void Build()
    {
        AddCamera();
        AddBars();
        AddGradients();
        AddMasks();
        AddBox();
        AddCanvas();
        Step("draw lines", static () =>
        {
            Debug.DrawLine(new Vector3(-2.2f, .1f, 0), new Vector3(2.2f, .1f, 0), Color.FromRgb(0xFF6A78), duration: 5);
            Debug.DrawLine(new Vector3(-2.2f, -.1f, 0), new Vector3(2.2f, -.1f, 0), Color.FromRgb(0x7DFF9A), duration: 5, depthTest: false);
        });
        WaitSeconds(1);
        Screenshot("everything");
    }

    /// <summary>100 pixels of the picture are one unit of the world.</summary>
    private static void AddCamera()
    {
        var camera = new SceneObject("Camera");
        camera.Transform.LocalPosition = new Vector3(0, 0, -10);
        camera.Add(new Camera { IsOrthographic = true, OrthographicSize = 4.8f, Background = Color.FromRgb(0x27345F) });
        GameScenes.Current.Active.Add(camera);
    }

    private static SpriteRenderer Add(string image, float x, float y, Vector2 size)
    {
        var sprite = new SceneObject(image);
        sprite.Transform.LocalPosition = new Vector3(x, y, 0);
        GameScenes.Current.Active.Add(sprite);
        return sprite.Add(new SpriteRenderer { Image = Art.Sprite(image), Size = size });
    }

    /// <summary>Health bars that keep their ends. They have just lost the orange part.</summary>
    private static void AddBars()
    {
        float[] healths = [1, .5f, .02f];
        for (int i = 0; i < healths.Length; i++)
        {
            float x = i * 1.7f - 2.3f;
            AddBar("panels/bar-trough", x, new Vector2(1.3f, .28f), order: 0);
            var view = new SpriteDeltaProgressBarView
            {
                _DeltaFillRenderer = AddBar("panels/bar-fill:bar.wave", x + .03f, new Vector2(1.24f, .22f), order: 1),
                _MainFillRenderer = AddBar("panels/bar-fill:bar.enemy", x + .03f, new Vector2(1.24f, .22f), order: 2),
                _MaxWidth = 1.24f,
            };
            view.Setup(healths[i], MathF.Sqrt(healths[i]));
        }
    }

    private static SpriteRenderer AddBar(string image, float x, Vector2 size, int order)
    {
        var bar = Add(image, x, 4.2f, size);
        (bar.IsSliced, bar.Pivot, bar.SortingOrder) = (true, new Vector2(0, .5f), order);
        return bar;
    }

    private static void AddGradients()
    {
        var colors = new CornerColors(Color.FromRgb(0xFF6A78), Color.FromRgb(0xFFD95C), Color.FromRgb(0x7FF6FF), Color.FromRgb(0xA855F7));
        Add("effects/soft-disc", -1.9f, 2.9f, new Vector2(1.4f)).Gradient = colors;
        Add("icons/star", -.4f, 2.9f, new Vector2(1.2f)).Gradient = colors;
        var panel = Add("panels/button:button.grey", 1.4f, 2.9f, new Vector2(1.9f, 1.2f));
        (panel.Gradient, panel.IsSliced) = (colors, true);
    }

    /// <summary>The same picture inside of a star and outside of it, and inside of a soft disc.</summary>
    private static void AddMasks()
    {
        Add("icons/star", -1.7f, 1.4f, new Vector2(1.2f)).IsMask = true;
        Add("icons/star", 0, 1.4f, new Vector2(1)).IsMask = true;
        Add("effects/soft-disc", 1.7f, 1.4f, new Vector2(1.6f)).IsMask = true;
        for (int i = 0; i < 3; i++)
        {
            var interaction = i == 1 ? MaskInteraction.VisibleOutsideMask : MaskInteraction.VisibleInsideMask;
            Add("icons/coin", i * 1.7f - 1.7f, 1.4f, new Vector2(1.5f)).MaskInteraction = interaction;
        }
    }

    /// <summary>In front of the lines.</summary>
    private static void AddBox()
    {
        var box = new SceneObject("Box");
        box.Add(new MeshRenderer(new MeshBuilder().Box(new Vector3(0, 0, -1), new Vector3(1.6f, .8f, .5f), 0x8C9CC8).Build("box")));
        GameScenes.Current.Active.Add(box);
    }

    private static void AddCanvas()
    {
        var canvas = new SceneObject("Canvas", isRectangle: true);
        canvas.Add(new Canvas());
        AddFountain(canvas, 30, 560);
        var panel = Kit.Panel(canvas).At(60, 560, 420, 120).Object;
        AddFountain(panel, 150, 20);
        var view = Kit.Box(panel, "View").At(280, 10, 130, 100);
        view.Add(new Mask());
        AddFountain(view, 30, 50);
        GameScenes.Current.Active.Add(canvas);
        AddText(canvas, 700, "Glowing").GlowColor = Color.FromRgb(0x3AB8FF);
        AddText(canvas, 770, "<u>Faded</u>").FaceColor = Color.White.WithAlpha(.3f);
        var label = AddText(canvas, 840, "Both");
        Play<TextLabelGlowColorTweenAction>(label, static action => action._EndColor = Color.FromRgb(0xFFC84A));
        Play<TextLabelFaceFadeTweenAction>(label, static action => action._EndValue = 0);
    }

    private static void AddFountain(SceneObject parent, float x, float y)
    {
        var fountain = Kit.Box(parent, "Fountain").At(x, y, 60, 60);
        fountain.Add(new UIParticleSystem());
        fountain.Add(new ParticleSystem
        {
            Image = Art.Sprite("effects/star"),
            IsAdditive = true,
            Rate = 60,
            Loops = true,
            Lifetime = .8f,
            Size = (5, 12),
            Speed = (30, 90),
            Color = Color.FromRgb(0xFFD95C),
            SecondColor = Color.FromRgb(0x7FF6FF),
        });
    }

    private static Label AddText(SceneObject canvas, float y, string text) => Kit.Title(canvas, text, 48, ChildAlignment.MiddleCenter).At(60, y, 420, 60);

    private static void Play<T>(Label label, Action<T> change) where T : ATweenObjectAction<Label>, new()
    {
        var action = new T { _Duration = .5f };
        change(action);
        action.TryGetTween(label, out _);
    }
}
