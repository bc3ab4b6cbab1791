using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Device;
using Entities.Global;

namespace Entities.Settings;

/// <summary>Switches vibrations on and off, and lets the player feel the difference.</summary>
public sealed class VibrationsController : Component
{
    public required Toggle _VibrationsToggle;

    protected override void OnCreate()
    {
        _VibrationsToggle.SetSilently(Game.VibrationsEnabled);
        _VibrationsToggle.Changed.AddListener(OnChanged);
    }

    protected override void OnDispose() => _VibrationsToggle.Changed.RemoveListener(OnChanged);

    private static void OnChanged(bool isOn)
    {
        Game.VibrationsEnabled = isOn;
        if (isOn)
            Vibrator.AndroidVibrate(AndroidVibrationLength.Long, AndroidVibrationIntensity.Medium);
    }
}
