using System.Numerics;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Layout;
using Tesk.TweenAnimations;
using Tesk.View.Windows;
using Tesk.View.Windows.Animation;
using Tesk.View.Windows.Util;

namespace Entities.View;

/// <summary>The frame that all windows share, with the way in which they come and go.</summary>
public static partial class Kit
{
    private const float WINDOW_WIDTH = 508;
    private const float HEAD_HEIGHT = 58;
    private const float PADDING = 16;

    /// <summary>Above a window: money flies to its counters while windows are open.</summary>
    private const float MONEY_HEIGHT = 56;

    /// <summary>
    /// The whole of a window: the softened game behind it, a head with title and close button, and a body as high as
    /// what it holds. On a low screen its <see cref="Yielding"/> pieces give way, so that the money above it stays in sight.
    /// It comes and goes with the game's window animation.
    /// </summary>
    /// <param name="fill">Puts the window's own pieces into the body and returns its controller.</param>
    /// <param name="hasCloseButton">False for a window that wants an answer; the back key then closes it neither.</param>
    public static T Window<T>(string title, Func<WindowFrame, T> fill, bool hasCloseButton = true)
        where T : BaseWindowController
    {
        var root = new SceneObject(typeof(T).Name, isRectangle: true);
        root.Rectangle.Fill();
        var (backdrop, background) = AddBackdrop(root);

        // It takes from the lists of a window what the screen lacks.
        var room = Box(root, "Room");
        room.Add(new VerticalLayout { Alignment = ChildAlignment.MiddleCenter, Padding = new Padding(0, MONEY_HEIGHT, 0, MONEY_HEIGHT) });
        var frame = Box(room, "Frame");
        frame.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(WINDOW_WIDTH, HEAD_HEIGHT));
        frame.Add(new LayoutElement { MinWidth = WINDOW_WIDTH, PreferredWidth = WINDOW_WIDTH });
        frame.Add(new Tile
        {
            Sprite = Art.Sprite("panels/panel:panel.plain"), Shadow = .7f, ShadowMargin = 14, ShadowDrop = 10,
        });
        frame.Add(new VerticalLayout { FillsWidth = true });
        var content = frame.Add(new CanvasGroup());

        var head = Panel(frame, PanelStyle.Head, "Head").Sized(WINDOW_WIDTH, HEAD_HEIGHT);
        head.Shadow = 0;
        var label = Title(head.Object, title);
        label.Rectangle.Fill(20, 0, hasCloseButton ? 62 : 20, 0);
        if (hasCloseButton)
            AddCloseButton(head.Object);

        var body = Column(frame, spacing: 14, padding: PADDING);
        body.Name = "Body";

        var controller = fill(new WindowFrame(label, body));
        controller.CloseWindowOnBackPress = hasCloseButton;
        controller.BlurredBackground = background;
        root.Add(CreateAnimation(frame, content, backdrop));
        return root.Add(controller);
    }

    /// <summary>A window that covers the whole screen.</summary>
    /// <param name="showsGame">Whether the softened game is seen behind it.</param>
    /// <param name="fill">
    /// Puts the window's pieces into a room as wide as screens are drawn for and as high as the window, and what reaches to the edges into
    /// the object around it.
    /// </param>
    public static T FullWindow<T>(Func<SceneObject, SceneObject, T> fill, bool showsGame = false) where T : BaseWindowController
    {
        var root = new SceneObject(typeof(T).Name, isRectangle: true);
        root.Rectangle.Fill();
        var (backdrop, background) = showsGame ? AddBackdrop(root) : (Box(root, "Backdrop").Add(new CanvasGroup()), null);
        var room = Box(root, "Room");
        (room.Rectangle.AnchorMin, room.Rectangle.AnchorMax) = (new Vector2(.5f, 0), new Vector2(.5f, 1));
        room.Rectangle.SizeDelta = new Vector2(Canvas.UsualSize.X, 0);
        var content = room.Add(new CanvasGroup());
        var controller = fill(backdrop.Object, room);
        controller.BlurredBackground = background;
        root.Add(CreateAnimation(room, content, backdrop));
        return root.Add(controller);
    }

    private static void AddCloseButton(SceneObject head)
    {
        var button = IconButton(head, "close", ButtonColor.Red, 42);
        button.Object.Rectangle.Place(new Vector2(1, .5f), new Vector2(-10, 0), new Vector2(42));
        button.Object.Add(new CloseWindowButton());
    }

    /// <summary>The last picture of the game, soft and half as bright; nothing behind it can be touched.</summary>
    private static (CanvasGroup Group, WindowBlurredBackground Background) AddBackdrop(SceneObject root)
    {
        var backdrop = Box(root, "Backdrop");
        var picture = Box(backdrop, "Picture");
        picture.Add(new RawImage());
        var background = picture.Add(new WindowBlurredBackground { _Downsample = 1, _Iterations = 1 });
        Box(backdrop, "Dimming").Add(new Image { Color = Color.Of(0x080B24, .5f) });
        return (backdrop.Add(new CanvasGroup()), background);
    }

    private static WindowTweenAnimationController CreateAnimation(SceneObject frame, CanvasGroup content, CanvasGroup backdrop) => new()
    {
        _OpenAnimation = { _Preset = Assets.Load<TweenAnimationPreset>("tweens/window-open") },
        _CloseAnimation = { _Preset = Assets.Load<TweenAnimationPreset>("tweens/window-close") },
        _OpenFramesDelay = 1,
        _References = new TweenObjectReferenceValueSet
        {
            _Presets =
            [
                Bind("window-frame", frame.Transform),
                Bind("window-content", content),
                Bind("window-backdrop", backdrop),
            ],
        },
    };

    private static TweenObjectReferenceValueSet.ReferencePreset Bind(string reference, object part) =>
        new() { _Reference = Assets.Load<TweenObjectReference>("tweens/" + reference), _Value = part };
}
