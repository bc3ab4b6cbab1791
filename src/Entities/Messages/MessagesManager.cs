using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;
using Engine.Text;
using Engine.Tweening;
using Engine.Ui;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;
using Tesk.Loader;
using Tesk.View.Windows;

namespace Entities.Messages;

/// <summary>A line of text that rises, stands a moment and is gone.</summary>
public sealed class MessageController : Component
{
    private const float RISE = 46;
    private const float SECONDS = 1.5f;
    private const float FADE_SECONDS = .3f;

    public Label _TitleText = null!;
    public Label? _Desc;
    public Image _Icon = null!;
    public CanvasGroup _Group = null!;

    public Signal<MessageController> RequestDespawnSignal { get; } = new();

    public void SetTitle(string text) => _TitleText.Text = text;

    public void SetColor(Color color) => _TitleText.Color = color;

    public void SetDescription(string text) => _Desc?.Text = text;

    public void SetIcon(Sprite? icon)
    {
        _Icon.Sprite = icon;
        _Icon.Object.SetActive(icon is not null);
    }

    public void Despawn() => RequestDespawnSignal.Dispatch(this);

    /// <param name="delay">In seconds; the message is there but can't be seen yet.</param>
    public void Animate(float delay)
    {
        var place = Object.Rectangle;
        var goal = place.AnchoredPosition + new Vector2(0, RISE);
        _Group.Alpha = 0;
        var sequence = Tweens.Sequence().SetUnscaled().SetTarget(this);
        sequence.AppendInterval(delay);
        sequence.Append(Tweens.To(() => _Group.Alpha, alpha => _Group.Alpha = alpha, 1, FADE_SECONDS));
        sequence.Join(Tweens.To(() => place.AnchoredPosition, value => place.AnchoredPosition = value, goal, FADE_SECONDS).SetEase(Ease.OutBack));
        sequence.AppendInterval(SECONDS);
        sequence.Append(Tweens.To(() => _Group.Alpha, alpha => _Group.Alpha = alpha, 0, FADE_SECONDS));
        sequence.Append(Despawn);
    }

    protected override void OnDispose() => Tweens.Kill(this);
}

/// <summary>Short hints over everything. Several may stand at once.</summary>
public sealed class MessagesManager : ALoadableServiceManager<MessagesManager>
{
    public static readonly Template<MessageController> MessageTemplate = new("Messages/Message", static () => Create(hasDescription: false));

    public static readonly Template<MessageController> MessageWithDescriptionTemplate = new("Messages/WithDescription", static () => Create(hasDescription: true));

    /// <summary>As wide as the screen allows.</summary>
    private const float BIG = 1.1f;

    private WindowManager? _windows;

    public Color ColorNegative { get; } = Palette.Color("loss");

    public Sprite WarningIcon { get; } = Art.Sprite("icons/info");

    public Sprite CheckmarkIcon { get; } = Art.Sprite("icons/check");

    /// <summary>Over an element of the screen.</summary>
    public MessageController? SpawnHintPopupMessage(string text, Color color, Component target, Sprite? icon = null, float delay = 0, float sizeFactor = 1)
    {
        if (target.Object.FindAbove<Canvas>() is not { } canvas)
        {
            Debug.LogError("Unable to translate position to window space");
            return null;
        }

        var message = Spawn(MessageTemplate, text, color, icon, sizeFactor);
        var layer = _windows!.TopUI;
        var place = layer.Object.Find<Canvas>()!.ToLocal(canvas.ToScreen(target.Transform.Position), layer) - layer.Rect.Center;
        float room = Math.Max(0, (layer.Rect.Width - message.Object.Rectangle.Rect.Width * sizeFactor) / 2);
        message.Object.Rectangle.AnchoredPosition = place with { X = Math.Clamp(place.X, -room, room) };
        message.Animate(delay);
        return message;
    }

    /// <summary>In the middle of the screen.</summary>
    public MessageController SpawnMessageBig(string title, Color? color = null, Sprite? icon = null, float delay = 0, float sizeFactor = 1)
    {
        var message = Spawn(MessageTemplate, title, color, icon, sizeFactor * BIG);
        message.Animate(delay);
        return message;
    }

    public MessageController SpawnHintMessageWithDescription(string title, string description, Color color, Sprite? icon = null, float delay = 0, float sizeFactor = 1)
    {
        var message = Spawn(MessageWithDescriptionTemplate, title, color, icon, sizeFactor);
        message.SetDescription(description);
        message.Animate(delay);
        return message;
    }

    public void DespawnHintMessage(MessageController message) => message.Object.Destroy();

    protected override Task LoadRoutine(Action<float> progressCallback)
    {
        _windows = AGame.Service<WindowManager>();
        return Task.CompletedTask;
    }

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(WindowManager));
    }

    private static MessageController Create(bool hasDescription)
    {
        var root = new SceneObject("Message", isRectangle: true);
        root.Rectangle.SizeDelta = new Vector2(460, hasDescription ? 84 : 52);
        Kit.Panel(root, PanelStyle.Hud).CatchesPointer = false;
        var icon = Kit.Icon(root, "info", 30).At(14, 11, 30, 30);
        var title = Kit.Value(root, "", 20).At(50, 6, 380, 40);
        var description = hasDescription ? Kit.Text(root, "", 15).At(20, 44, 420, 32) : null;
        return root.Add(new MessageController { _TitleText = title, _Desc = description, _Icon = icon, _Group = root.Add(new CanvasGroup { BlocksPointer = false }) });
    }

    private MessageController Spawn(Template<MessageController> template, string text, Color? color, Sprite? icon, float sizeFactor)
    {
        var message = template.Create(_windows!.TopUI.Object);
        message.Object.Rectangle.AnchoredPosition = Vector2.Zero;
        message.Transform.LocalScale = new Vector3(sizeFactor);
        message.RequestDespawnSignal.AddListener(DespawnHintMessage);
        message.SetTitle(text);
        message.SetIcon(icon);
        if (color is { } given)
            message.SetColor(given);

        return message;
    }
}
