using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweening;
using Engine.Ui;
using Engine.Ui.Layout;
using Tesk.Core.GlobalManager;
using Tesk.View.Utils;

namespace Entities.View;

/// <summary>The curtain between the menus and a run.</summary>
public sealed class LoadingOverlay : AServiceManager<LoadingOverlay>, ILoadingOverlay
{
    public static readonly Template<LoadingOverlay> Template = new("Services/LoadingOverlay", static () =>
    {
        var root = new SceneObject("Curtain", isRectangle: true);
        root.Add(new Canvas { SortOrder = 400 });
        Kit.Box(root, "Night").Add(new Image { Color = Palette.Color("night") });
        var title = Kit.Title(root, "Common/Loading", 27, ChildAlignment.MiddleCenter);
        title.Color = Palette.Color("text-quiet");
        return root.Add(new LoadingOverlay { _Group = root.Add<CanvasGroup>() });
    });

    private const float SECONDS = .28f;

    public CanvasGroup _Group = null!;

    private Tween? _fade;

    public bool CurrentState { get; private set; }

    public bool IsVisible => CurrentState || IsFading;

    public bool IsFading => _fade is { IsAlive: true, IsComplete: false };

    public Task WaitForEndOfFade() => _fade?.WaitForEnd() ?? Task.CompletedTask;

    public Task SetStateAsync(bool newState, bool immediate = false, bool force = false)
    {
        if (newState != CurrentState || force)
        {
            CurrentState = newState;
            _fade?.Kill();
            _Group.BlocksPointer = newState;
            _fade = Tweens.To(() => _Group.Alpha, alpha => _Group.Alpha = alpha, newState ? 1 : 0, SECONDS).SetUnscaled().SetTarget(this);
        }

        if (!immediate)
            return WaitForEndOfFade();

        _fade?.Kill(complete: true);
        return Task.CompletedTask;
    }

    public void SetState(bool newState, bool immediate = false, bool force = false) => SetStateAsync(newState, immediate, force).Forget(nameof(LoadingOverlay));

    protected override void OnCreate()
    {
        base.OnCreate();
        (_Group.Alpha, _Group.BlocksPointer) = (0, false);
    }

    protected override void OnDispose()
    {
        _fade?.Kill();
        base.OnDispose();
    }
}
