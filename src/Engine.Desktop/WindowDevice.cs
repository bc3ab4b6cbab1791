using Engine.Device;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>The computer with the clipboard that all its programs share.</summary>
internal sealed class WindowDevice : DesktopDevice
{
    public override string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
