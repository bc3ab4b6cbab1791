using System.Globalization;
using Engine.Objects;
using Engine.Ui.Layout;

namespace Entities.View;

/// <summary>Says what the player gets for something, in gems.</summary>
public static class GiftPanel
{
    public static SceneObject Create(SceneObject parent, string text, int gems)
    {
        var panel = Kit.Panel(parent, PanelStyle.Dark, "Gift").Object.Fixed(476, 84);
        Kit.Icon(panel, "gift", 48).At(20, 18, 48, 48);
        Kit.Text(panel, text, 17, ChildAlignment.MiddleLeft).At(88, 10, 240, 64);
        Kit.Icon(panel, "gem", 42).At(352, 21, 42, 42);
        Kit.Value(panel, gems.ToString(CultureInfo.InvariantCulture), 28, ChildAlignment.MiddleLeft).At(400, 21, 66, 42).Colored("number");
        return panel;
    }
}
