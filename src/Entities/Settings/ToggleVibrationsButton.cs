using Entities.Device;
using Entities.Global;

namespace Entities.Settings;

/// <summary>Switches vibrations on and off, and lets the player feel the difference.</summary>
public sealed class ToggleVibrationsButton : AToggleSettingButton
{
    protected override bool GetState() => Game.VibrationsEnabled;

    protected override void SetState(bool isOn)
    {
        Game.VibrationsEnabled = isOn;
        if (isOn)
            Vibrator.AndroidVibrate(AndroidVibrationLength.Long, AndroidVibrationIntensity.Medium);
    }
}
