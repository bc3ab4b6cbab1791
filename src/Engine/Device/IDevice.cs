namespace Engine.Device;

/// <summary>What became of a text that the player was to send on, as far as the device can tell.</summary>
public enum ShareResult
{
    Unknown,
    Shared,
    NotShared,
}

/// <summary>A pattern of vibration.</summary>
/// <param name="Milliseconds">Lengths; with amplitudes each has its own strength, without them off and on take turns.</param>
/// <param name="Amplitudes">0 to 255, one for each length; null for the device's own strength.</param>
/// <param name="RepeatFrom">The place from which it repeats until it is stopped; -1 plays it once.</param>
public sealed record Vibration(IReadOnlyList<int> Milliseconds, IReadOnlyList<int>? Amplitudes = null, int RepeatFrom = -1)
{
    public Vibration(int milliseconds, int amplitude) : this([milliseconds], [amplitude])
    {
    }
}

/// <summary>What the game asks of the device under it.</summary>
public interface IDevice
{
    string Clipboard { get; set; }

    /// <summary>Whether the internet can be reached, as far as the device knows without asking anybody.</summary>
    bool IsOnline { get; }

    bool HasVibrator { get; }

    /// <summary>Called by <see cref="App.OpenLink"/> only, which has looked at the address.</summary>
    bool OpenLink(Uri link);

    /// <summary>Shows a line of text for a moment, over everything.</summary>
    bool ShowToast(string text, bool isLong = false);

    Task<ShareResult> Share(string text, string subject = "");

    void Vibrate(Vibration vibration);

    void StopVibration();

    /// <summary>Starts the game anew.</summary>
    void Restart();
}
