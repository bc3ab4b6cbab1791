using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Layout;
using Tesk.TweenAnimations;
using Tesk.TweenAnimations.Actions;
using Tesk.TweenAnimations.Segments;
using Tesk.View.Utils;

namespace Entities.View;

/// <summary>The curtain between the menus and a run.</summary>
public sealed class LoadingOverlay : ATweenLoadingOverlay<LoadingOverlay>
{
    private const float SECONDS = .28f;

    public static readonly Template<LoadingOverlay> Template = new("Services/LoadingOverlay", static () =>
    {
        var root = new SceneObject("Curtain", isRectangle: true);
        root.Add(new Canvas { SortOrder = 400 });
        Kit.Box(root, "Night").Add(new Image { Color = Palette.Color("night") });
        var title = Kit.Title(root, "Common/Loading", 27, ChildAlignment.MiddleCenter);
        title.Color = Palette.Color("text-quiet");
        var group = root.Add<CanvasGroup>();
        return root.Add(new LoadingOverlay { _Group = group, _ShowAnimation = FadeTo(group, 1), _HideAnimation = FadeTo(group, 0) });
    });

    public CanvasGroup _Group = null!;

    public override Task SetStateAsync(bool newState, bool immediate = false, bool force = false)
    {
        _Group.BlocksPointer = newState;
        return base.SetStateAsync(newState, immediate, force);
    }

    private static TweenAnimationField FadeTo(CanvasGroup group, float alpha) => new()
    {
        _IgnoreEngineTimeScale = true,
        _Segments = [new ObjectTweenSegment(group, new CanvasGroupFadeTweenAction { _EndValue = alpha, _Duration = SECONDS })],
    };
}
