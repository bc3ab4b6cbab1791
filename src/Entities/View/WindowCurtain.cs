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
    private const double MAX_SECONDS = 1;

    /// <summary>Call it when the top window begins to close and another one is about to follow.</summary>
    public static void Show()
    {
        var windows = AGame.Require<WindowManager>().MainUI.Object;
        var curtain = Kit.Box(windows, "Curtain");
        curtain.SiblingIndex--;
        curtain.Add(new Image { Color = Color.FromRgb(0x0A0F2E) });
        curtain.Add<WindowCurtain>();
    }

    protected override void OnStart() => HideWhenCovered().Forget(nameof(WindowCurtain));

    private async Task HideWhenCovered()
    {
        double end = Time.UnscaledNow + MAX_SECONDS;
        await Wait.Until(() => IsCovered() || Time.UnscaledNow > end, token: LifetimeToken);
        Object.Destroy();
    }

    private bool IsCovered() =>
        AGame.Service<WindowManager>()?.GetTopWindow() is { State: WindowState.Opened } top && top.RootSceneObject!.SiblingIndex > Object.SiblingIndex;
}
