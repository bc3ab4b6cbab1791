using System.Globalization;
using Engine.Device;
using Entities.Global;

namespace Entities.Device;

/// <summary>In milliseconds.</summary>
public enum AndroidVibrationLength
{
    ExtraShort = 50,
    Short = 100,
    Medium = 250,
    Long = 500,
    ExtraLong = 1000,
}

/// <summary>How hard the device shakes, 255 at most.</summary>
public enum AndroidVibrationIntensity
{
    /// <summary>The device's own strength.</summary>
    Default = 0,
    Min = 1,
    VeryWeak = 50,
    Weak = 100,
    Medium = 150,
    Strong = 200,
    Max = 255,
}

/// <summary>Makes the device shake in the player's hand, if the player wants that and the device can.</summary>
public static class Vibrator
{
    private const int STRONGEST = 255;

    public static bool AndroidHasVibrator => App.Device.HasVibrator;

    public static void AndroidVibrate(AndroidVibrationLength length, AndroidVibrationIntensity intensity, bool cancel = false, bool force = false)
    {
        // Asked first: the ship is hit many times a second.
        if (CanRun(force))
            Run(new Vibration((int)length, intensity == AndroidVibrationIntensity.Default ? STRONGEST : (int)intensity), cancel, force);
    }

    /// <param name="timings">Milliseconds.</param>
    /// <param name="amplitudes">0 to 255, one for each; 0 rests.</param>
    public static void AndroidVibrate(int[] timings, int[]? amplitudes = null, int repeat = -1, bool cancel = false, bool force = false) =>
        Run(
            new Vibration(
                timings,
                amplitudes?.Length == timings.Length ? [.. amplitudes.Select(static amplitude => Math.Clamp(amplitude, 0, STRONGEST))] : null,
                repeat),
            cancel, force);

    public static void AndroidCancel()
    {
        if (AndroidHasVibrator)
            App.Device.StopVibration();
    }

    /// <summary>A button was pressed.</summary>
    public static void VibratePop() => AndroidVibrate(AndroidVibrationLength.ExtraShort, AndroidVibrationIntensity.Default);

    public static void VibratePeek() => AndroidVibrate(AndroidVibrationLength.Short, AndroidVibrationIntensity.Default);

    /// <summary>Something cannot be done.</summary>
    public static void VibrateNope() => AndroidVibrate([0, 50, 50, 50]);

    /// <summary>Reads "40, 100, 40". What is no length counts as none.</summary>
    public static int[] ParsePattern(string? text) => string.IsNullOrWhiteSpace(text)
        ? []
        : [.. text.Split(',').Select(static part => int.TryParse(part.Trim(), CultureInfo.InvariantCulture, out int length) ? Math.Max(length, 0) : 0)];

    private static bool CanRun(bool force) => AndroidHasVibrator && (force || Game.VibrationsEnabled);

    private static void Run(Vibration vibration, bool cancel, bool force)
    {
        if (!CanRun(force))
            return;

        if (cancel)
            App.Device.StopVibration();

        App.Device.Vibrate(vibration);
    }
}
