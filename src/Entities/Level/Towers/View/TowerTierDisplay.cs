using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Layout;
using Entities.Level.Towers.Definitions;
using Entities.View;
using Tesk.Utils;

namespace Entities.Level.Towers.View;

/// <summary>What a kind of tower can do at one tier.</summary>
public sealed class TowerTierDisplay : Component
{
    public Image _TierHexagon = null!;
    public Label _TierText = null!;
    public Image _Icon = null!;
    public Label _Value = null!;

    /// <summary>Around the tier that the tower has now.</summary>
    public Image _Highlight = null!;

    public static TowerTierDisplay Create(SceneObject parent, float height)
    {
        var root = Kit.Box(parent, "Tier");
        root.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(100, height));
        var highlight = Kit.Highlight(root);
        highlight.Rectangle.Fill(-3);
        Kit.Card(root, CardStyle.Tier).CatchesPointer = false;
        var tier = Kit.Icon(root, "tier-hexagon", 28);
        tier.Rectangle.Place(new Vector2(0, .5f), new Vector2(10, 0), new Vector2(28, 30));
        var icon = Kit.Icon(root, "sword", 20);
        icon.Rectangle.Place(new Vector2(0, .5f), new Vector2(48, 0), new Vector2(20));
        var value = Kit.Value(root, "", 18, ChildAlignment.MiddleLeft);
        value.Rectangle.Fill(73, 0, 8, 0);
        return root.Add(new TowerTierDisplay { _TierHexagon = tier, _TierText = Kit.Value(tier.Object, "", 14), _Icon = icon, _Value = value, _Highlight = highlight });
    }

    public void SetTower(ATowerDefinition definition, int tier, bool isCurrent)
    {
        _TierHexagon.Sprite = Art.Sprite($"icons/tier-hexagon:tier.{tier}");
        _TierText.Text = RomanNumberConverter.ToRoman(tier);
        _Highlight.Enabled = isCurrent;
        var action = definition.TryGetAttachmentConfig(tier, out var config) ? TowerTexts.Action(config) : null;
        _Icon.Object.SetActive(action is not null);
        _Icon.Sprite = Art.Sprite("icons/" + (action?.Icon ?? "sword"));
        _Value.Text = action?.Value ?? "";
    }
}
