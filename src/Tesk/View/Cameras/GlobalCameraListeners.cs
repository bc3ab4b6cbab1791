using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Tesk.Core.GlobalManager;

namespace Tesk.View.Cameras;

/// <summary>Follows the camera through which the player looks.</summary>
public abstract class AGlobalCameraChangeListener : Component
{
    private GlobalCamera? _service;

    protected override void OnStart()
    {
        _service = AGame.Service<GlobalCamera>();
        if (_service is null)
        {
            Debug.LogError($"[{GetType().Name}] GlobalCamera service not found!");
            return;
        }

        _service.OnOverrideBaseCameraChanged += OnOverrideBaseCameraChanged;
        Initialize(_service);
    }

    protected override void OnDispose()
    {
        _service?.OnOverrideBaseCameraChanged -= OnOverrideBaseCameraChanged;
    }

    protected abstract void Initialize(GlobalCamera service);

    protected abstract void OnOverrideBaseCameraChanged(GlobalCamera service, Camera? previous);
}

/// <summary>Has a canvas seen by that camera.</summary>
public sealed class GlobalCameraLinkToCanvas : AGlobalCameraChangeListener
{
    protected override void Initialize(GlobalCamera service) => Find<Canvas>()!.Camera = service.ActiveCamera;

    protected override void OnOverrideBaseCameraChanged(GlobalCamera service, Camera? previous) => Initialize(service);
}

/// <summary>Has that camera draw more layers while the view is shown.</summary>
public sealed class GlobalCameraLayerBehaviour : AViewBehaviour
{
    /// <summary>A bit for each layer.</summary>
    public int mask;

    protected override void OnShow()
    {
        AGame.Service<GlobalCamera>()?.ActiveCamera?.Layers |= mask;
    }

    protected override void OnHide()
    {
        AGame.Service<GlobalCamera>()?.ActiveCamera?.Layers &= ~mask;
    }
}
