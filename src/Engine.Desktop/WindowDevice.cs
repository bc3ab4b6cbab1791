using Engine.Device;
using Engine.Text;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>The computer with the clipboard that all its programs share, and a window for short messages.</summary>
internal sealed class WindowDevice : DesktopDevice
{
    public WindowDevice()
    {
        ToastShown = Toast.Show;
    }

    public override string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
