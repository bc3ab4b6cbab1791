using System.Numerics;
using Engine.Objects;
using Engine.Ui.Controls;
using Engine.Ui.Layout;
using Entities.Audio;
using Entities.View;
using Tesk.View.Windows;

namespace Entities.Settings;

/// <summary>Music, effects and vibrations. Each switch takes effect at once.</summary>
public sealed class SettingsWindowController : WindowController
{
    public static readonly Template<SettingsWindowController> Template = new("Windows/Settings", static () => Kit.Window("Home/Settings", Fill));

    private static SettingsWindowController Fill(WindowFrame frame)
    {
        AddVolume(frame.Body, "music", "Home/Music", VolumeType.Music);
        AddVolume(frame.Body, "sound", "Home/Effects", VolumeType.Effects);
        var vibrations = AddRow(frame.Body, "vibration", "Home/Vibrations");
        vibrations.Object.Add(new VibrationsController { _VibrationsToggle = vibrations });
        return new SettingsWindowController();
    }

    private static void AddVolume(SceneObject body, string icon, string name, VolumeType type)
    {
        var toggle = AddRow(body, icon, name);
        toggle.Object.Add(new VolumeController { _VolumeType = type, _EnabledToggle = toggle });
    }

    private static Toggle AddRow(SceneObject body, string icon, string name)
    {
        const float HEIGHT = 68;
        var row = Kit.Well(body).Sized(476, HEIGHT).Object;
        row.Add(new LayoutElement { MinHeight = HEIGHT, PreferredHeight = HEIGHT });
        Kit.Icon(row, icon, 40).Rectangle.Place(new Vector2(0, .5f), new Vector2(16, 0), new Vector2(40));
        var label = Kit.Value(row, name, 21, ChildAlignment.MiddleLeft);
        label.Rectangle.Fill(72, 0, 110, 0);
        var toggle = Kit.Switch(row);
        toggle.Object.Rectangle.Place(new Vector2(1, .5f), new Vector2(-16, 0), new Vector2(84, 46));
        toggle.Object.Name = name;
        return toggle;
    }
}
