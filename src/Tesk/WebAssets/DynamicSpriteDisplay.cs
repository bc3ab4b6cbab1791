using System.Diagnostics.CodeAnalysis;
using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;
using Engine.Ui;
using Tesk.StateControls.Toggles;
using Tesk.View;

namespace Tesk.WebAssets;

/// <summary>A picture that somebody has promised.</summary>
public sealed class PromiseDynamicSpriteAsset : IDynamicSpriteAssetController
{
    private Sprite? _sprite;

    public PromiseDynamicSpriteAsset(IPromise<Sprite?> promise)
    {
        State = DynamicSpriteState.Loading;
        promise.Then(Receive).Fail(_ => Receive(null));
    }

    public Signal OnSpriteUpdated { get; } = new();

    public DynamicSpriteState State { get; private set; }

    public bool TryGetCurrentSprite([NotNullWhen(true)] out Sprite? sprite)
    {
        sprite = _sprite;
        return sprite is not null;
    }

    public void Dispose()
    {
    }

    private void Receive(Sprite? sprite)
    {
        _sprite = sprite;
        State = sprite is null ? DynamicSpriteState.FailedToLoad : DynamicSpriteState.LoadedSuccessfully;
        OnSpriteUpdated.Dispatch();
    }
}

/// <summary>Shows a picture that may come later, and something else until then.</summary>
public sealed class DynamicSpriteDisplay : AViewBehaviour
{
    public required Image _Image;

    /// <summary>On while the picture is on its way.</summary>
    public AToggleableBehaviour? _LoadingToggle;
    public Sprite? _FallbackSprite;

    private IDynamicSpriteAssetController? _currentSpriteAssetController;

    public void SetDynamicSprite(IDynamicSpriteAssetController? source)
    {
        _currentSpriteAssetController?.OnSpriteUpdated.RemoveListener(Refresh);
        _currentSpriteAssetController = source;
        if (IsVisible)
            ShowCurrent();
    }

    protected override void OnShow()
    {
        base.OnShow();
        ShowCurrent();
    }

    protected override void OnHide()
    {
        base.OnHide();
        _currentSpriteAssetController?.OnSpriteUpdated.RemoveListener(Refresh);
    }

    private void ShowCurrent()
    {
        if (_currentSpriteAssetController is not { } source)
            return;

        source.OnSpriteUpdated.AddListener(Refresh);
        Refresh();
    }

    private void Refresh()
    {
        // Asking for the picture can start its download, so the state is read first.
        var source = _currentSpriteAssetController!;
        _LoadingToggle.OrNull()?.State = source.State is DynamicSpriteState.InitializedNotLoading or DynamicSpriteState.Loading;
        _Image.Sprite = source.TryGetCurrentSprite(out var sprite) ? sprite : _FallbackSprite;
    }
}
