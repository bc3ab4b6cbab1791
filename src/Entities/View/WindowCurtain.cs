using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>
/// Hides everything behind a closing window until the next one has opened. Otherwise, the menus would flash up between two chests.
/// </summary>
public sealed class WindowCurtain : Component
{
    /// <summary>In case that no window follows after all.</summary>
    private const double MAX_SECONDS = 1;

    private bool _isFollowed;

    /// <summary>Call it when the top window begins to close and another one is about to follow.</summary>
    public static void Show()
    {
        var windows = AGame.Require<WindowManager>().MainUI.Object;
        var curtain = Kit.Box(windows, "Curtain");
        curtain.SiblingIndex--;
        curtain.Add(new Image { Color = Color.FromRgb(0x0A0F2E) });
        curtain.Add<WindowCurtain>();
    }

    protected override void OnCreate()
    {
        AGame.Require<WindowManager>().WindowEventSignal.AddListener(OnWindowEvent, LifetimeToken);
        HideLater().Forget(nameof(WindowCurtain));
    }

    /// <summary>The next window covers everything once it is open. It may also close before that, such as for a link.</summary>
    private void OnWindowEvent(WindowEventType type, WindowDetail? window)
    {
        if (type == WindowEventType.Open || (type == WindowEventType.Closing && _isFollowed))
            Object.Destroy();

        _isFollowed |= type == WindowEventType.Opening;
    }

    private async Task HideLater()
    {
        await Wait.Seconds(MAX_SECONDS, unscaled: true, token: LifetimeToken);
        Object.Destroy();
    }
}
