using Engine.Drawing;
using Engine.Objects;
using Tesk.View.Windows;

namespace Tesk.View.Cameras;

/// <summary>Draws an overlay over the picture of whatever camera the player looks through.</summary>
public abstract class AGlobalCameraOverlay : AGlobalCameraChangeListener
{
    /// <summary>Whether it also lies over the service's own camera.</summary>
    public bool RegisterInDefaultCamera;

    protected abstract Camera? Overlay { get; }

    protected override void Initialize(GlobalCamera service)
    {
        if (RegisterInDefaultCamera)
            Register(service.DefaultBaseCamera);

        Register(service.OverrideBaseCamera);
    }

    protected override void OnOverrideBaseCameraChanged(GlobalCamera service, Camera? previous)
    {
        if (Overlay is { } overlay)
            previous?.Overlays.Remove(overlay);

        Register(service.OverrideBaseCamera);
    }

    private void Register(Camera? target)
    {
        if (Overlay is { } overlay && target.Exists() && !target.Overlays.Contains(overlay))
            target.Overlays.Add(overlay);
    }
}

/// <summary>Beside an overlay camera.</summary>
public sealed class GlobalCameraRegisterOverlay : AGlobalCameraOverlay
{
    /// <summary>Switches the overlay off while the player looks through the service's own camera.</summary>
    public bool DeactivateOnNoOverride;

    protected override Camera? Overlay => Find<Camera>();

    protected override void Initialize(GlobalCamera service)
    {
        base.Initialize(service);
        UpdateEnabled(service);
    }

    protected override void OnOverrideBaseCameraChanged(GlobalCamera service, Camera? previous)
    {
        base.OnOverrideBaseCameraChanged(service, previous);
        UpdateEnabled(service);
    }

    private void UpdateEnabled(GlobalCamera service)
    {
        if (DeactivateOnNoOverride && Overlay is { } overlay)
            overlay.Enabled = RegisterInDefaultCamera || service.OverrideBaseCamera is not null;
    }
}

/// <summary>Beside the window service, for the camera of its layers.</summary>
public sealed class WindowCamerasRegisterOverlay : AGlobalCameraOverlay
{
    protected override Camera? Overlay => Find<WindowManager>()?.MainCamera;
}
