using System.ComponentModel;
using System.Diagnostics;
using System.Net.NetworkInformation;
using Engine.Logging;

namespace Engine.Device;

/// <summary>A desktop computer. It has no share sheet, so what is shared goes to the clipboard.</summary>
public class DesktopDevice : IDevice
{
    /// <summary>The window puts the system's clipboard in place of this plain text.</summary>
    public virtual string Clipboard { get; set; } = "";

    public bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    public bool HasVibrator => false;

    /// <summary>Draws a toast: the text, and whether it stays longer.</summary>
    public Action<string, bool>? ToastShown { get; set; }

    /// <summary>Says in the player's language that something lies in the clipboard now.</summary>
    public Func<string> CopiedText { get; set; } = static () => "Copied";

    /// <summary>The program's own way to begin anew.</summary>
    public Action? Restarting { get; set; }

    public bool OpenLink(Uri link)
    {
        try
        {
            using var opener = Process.Start(OpenerOf(link));
            return true;
        }
        catch (Win32Exception failure)
        {
            Log.Warning($"[{nameof(DesktopDevice)}] No program opens {link.Scheme} addresses: {failure.Message}");
            return false;
        }
    }

    public bool ShowToast(string text, bool isLong = false)
    {
        ToastShown?.Invoke(text, isLong);
        return ToastShown is not null;
    }

    public Task<ShareResult> Share(string text, string subject = "")
    {
        Clipboard = text;
        ShowToast(CopiedText());
        return Task.FromResult(ShareResult.Unknown);
    }

    public void Vibrate(Vibration vibration)
    {
    }

    public void StopVibration()
    {
    }

    public void Restart() => Restarting?.Invoke();

    /// <summary>The address travels as one argument, so nothing in it is read as a command.</summary>
    private static ProcessStartInfo OpenerOf(Uri link)
    {
        // Windows itself finds the program for the scheme; no command line is made there.
        if (OperatingSystem.IsWindows())
            return new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true };

        string opener = OperatingSystem.IsMacOS() ? "open" : "xdg-open";
        return new ProcessStartInfo(opener, [link.AbsoluteUri]);
    }
}
