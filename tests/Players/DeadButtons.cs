using System.Numerics;
using Engine.Audio;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Controls;
using Entities.Navigation;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Players;

/// <summary>
/// Checks on every menu tab that an enabled button changes something that the player can see or hear, apart from its own click. Then the
/// player taps once more in the same place, for <see cref="CheckedFinger"/>.
/// </summary>
public static class DeadButtons
{
    private const string CLICK_SOUND = "button-click";

    /// <summary>The ring that follows every tap, whatever it hits.</summary>
    private const string TAP_RING = "TapRing";

    private const int ARRIVAL_FRAMES = 40;
    private const int MAX_WINDOWS = 4;
    private const int MAX_RESPONSE_FRAMES = 90;
    private const int LOOK_INTERVAL = 4;

    /// <summary>By then, the pressed button looks as before.</summary>
    private const int RELEASE_FRAMES = 12;

    /// <returns>What was pressed in vain, or null.</returns>
    public static string? Find(SurprisedPlayer player)
    {
        var tabs = player.Game.Find<NavigationController>()._Buttons.Where(static tab => !tab.IsLocked).Select(static tab => tab.ScreenDefinition.ID);
        foreach (string tab in tabs.ToArray())
        {
            CloseWindows(player);
            player.PressTab(tab);
            player.Wait(ARRIVAL_FRAMES);
            if (player.IsInMenus && !AGame.Require<WindowManager>().HasWindows && FindDeadButton(player) is { } button)
                return $"nothing happens when the player presses '{button}' after the tab {tab}";
        }

        return null;
    }

    /// <summary>The last press may have opened some. A window that is still closing would look as if it moved all the time.</summary>
    private static void CloseWindows(SurprisedPlayer player)
    {
        player.Wait(ARRIVAL_FRAMES);
        for (int i = 0; i < MAX_WINDOWS && AGame.Require<WindowManager>().HasWindows; i++)
        {
            player.PressBack();
            player.Wait(ARRIVAL_FRAMES);
        }
    }

    private static string? FindDeadButton(SurprisedPlayer player)
    {
        var before = Look(player);
        var moving = new HashSet<object>();

        // Countdowns and whatever sways all the time are no response to the button.
        for (int frames = LOOK_INTERVAL; frames <= MAX_RESPONSE_FRAMES; frames += LOOK_INTERVAL)
        {
            player.Wait(LOOK_INTERVAL);
            var earlier = before;
            before = Look(player);
            moving.UnionWith(FindChanges(earlier, before));
        }

        // In one that has opened on its own in the meantime, everything was moving.
        if (AGame.Require<WindowManager>().HasWindows)
            return null;

        // The tab that is open already shows that it is.
        var buttons = VisibleButtons.FindAll().Where(static button => button is not TabButton { IsOpen: true }).ToArray();
        if (buttons.Length == 0)
            return null;

        var pressed = player.Any(buttons);
        string path = pressed.Object.Path;
        player.Finger.Click(pressed);
        for (int frames = LOOK_INTERVAL; frames <= MAX_RESPONSE_FRAMES; frames += LOOK_INTERVAL)
        {
            player.Wait(LOOK_INTERVAL);
            if (!FindChanges(before, Look(player)).Any(change => !moving.Contains(change) && (frames > RELEASE_FRAMES || !IsPartOf(change, pressed))))
                continue;

            player.Wait(player.Rng.Next(1, 25));
            player.Finger.Click(player.Finger.Position);
            return null;
        }

        return path;
    }

    private static bool IsPartOf(object change, Button button) =>
        change is Graphic { Object: var graphic } && (graphic == button.Object || graphic.IsDescendantOf(button.Object));

    private static IEnumerable<object> FindChanges(Dictionary<object, Appearance> before, Dictionary<object, Appearance> after) =>
        before.Keys.Union(after.Keys).Where(item => before.GetValueOrDefault(item) != after.GetValueOrDefault(item));

    /// <returns>Everything that is visible or audible.</returns>
    private static Dictionary<object, Appearance> Look(SurprisedPlayer player)
    {
        var all = new Dictionary<object, Appearance>();
        foreach (var graphic in Scenes.Current.FindAll<Graphic>())
        {
            if (graphic is not { GroupAlpha: > .1f, Texture: not null, Canvas: { } canvas, Object.Name: not TAP_RING })
                continue;

            object? content = graphic switch { Label label => label.Text, Image image => image.Sprite, _ => null };
            all[graphic] = new Appearance(content, graphic.Color, Vector2.Round(canvas.ToScreen(graphic.Rectangle).Center / 4));
        }

        foreach (var voice in Sounds.Voices.Where(static voice => voice.Clip.Name != CLICK_SOUND))
            all[voice] = new Appearance(voice.Clip, Color.White, default);

        var messages = player.Game.Device.Toasts;
        all[messages] = new Appearance(messages.Count, Color.White, default);

        return all;
    }

    private readonly record struct Appearance(object? Content, Color Color, Vector2 Position);
}
