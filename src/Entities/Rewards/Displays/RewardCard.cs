using System.Globalization;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Layout;
using Entities.Loadout.Materials;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Rewards;

namespace Entities.Rewards.Displays;

/// <summary>One reward, large: what it is, how much of it, and how near its tower is to an upgrade.</summary>
public sealed class RewardCard : Component
{
    public const float WIDTH = 244;
    public const float HEIGHT = 336;

    private const float PICTURE = 190;

    public Tile _Face = null!;
    public Tile _Kind = null!;
    public Label _KindText = null!;
    public Image _Glow = null!;
    public SceneObject _Picture = null!;
    public Label _NameText = null!;
    public Image _PartIcon = null!;
    public Label _Amount = null!;
    public Bar _Progress = null!;

    public static RewardCard Create(SceneObject parent)
    {
        var root = Kit.Box(parent, "Reward card");
        var face = Kit.Card(root, isHighlighted: true);
        face.CatchesPointer = false;
        var glow = Kit.Box(root, "Glow").Add(new Image { Sprite = Art.Sprite("effects/soft-disc"), CatchesPointer = false }).At(-8, -6, 260, 250);
        var picture = Kit.Box(root, "Picture").At((WIDTH - PICTURE) / 2, 16, PICTURE, PICTURE);
        var kind = Kit.Panel(root, PanelStyle.Gold, "Kind").At(60, -16, WIDTH - 120, 32);
        kind.CatchesPointer = false;
        var kindText = Kit.Title(kind.Object, "", 17, ChildAlignment.MiddleCenter);
        kindText.Rectangle.Fill(8, 0, 8, 0);
        var name = Kit.Title(root, "", 23, ChildAlignment.MiddleCenter).At(10, 200, WIDTH - 20, 32);
        var part = Kit.Icon(root, "tower-part", 30).At(70, 236, 30, 32);
        var amount = Kit.Value(root, "", 28).At(10, 234, WIDTH - 20, 38);
        amount.Color = Palette.Color("number");
        var progress = Kit.Bar(root, "parts", 22).At(22, 286, WIDTH - 44, 24);
        return root.Add(new RewardCard
        {
            _Face = face, _Kind = kind, _KindText = kindText, _Glow = glow, _Picture = picture,
            _NameText = name, _PartIcon = part, _Amount = amount, _Progress = progress,
        });
    }

    public void Show(IRewardInstance reward)
    {
        var look = RewardLook.Of(reward);
        string style = look.Style.ToString().ToLowerInvariant();
        _Face.Sprite = Art.Sprite("panels/card:card." + style);
        _Glow.Color = Palette.Color("card." + style, "frame").WithAlpha(.45f);
        _Picture.Transform.DestroyChildren();
        look.Draw(_Picture, PICTURE);
        _Kind.Object.SetActive(look.Kind.Length > 0);
        _KindText.Show(look.Kind);
        _NameText.Show(look.Name);
        _Amount.Show(look.Amount);
        ShowParts(reward as TowerMaterialRewardInstance);
    }

    /// <summary>The player has the parts already: the bar tells where they stand now.</summary>
    private void ShowParts(TowerMaterialRewardInstance? parts)
    {
        _PartIcon.Object.SetActive(parts is not null);
        _Progress.Object.SetActive(parts?.Tower is { UpgradePricing: not null, IsMaxLevel: false });
        if (parts is null || !_Progress.Object.ActiveSelf)
            return;

        parts.Tower.GetNextUpgradePrice(out _, out var needed);
        int owned = parts.Tower.MaterialCount;
        bool isEnough = owned >= needed.Value;
        _Progress._Fill.Sprite = Art.Sprite(isEnough ? "panels/bar-fill:bar.full" : "panels/bar-fill:bar.parts");
        _Progress.Share = Math.Clamp(owned / (float)Math.Max(needed.Value, 1), 0, 1);
        _Progress.Label.Show(isEnough ? "Rewards/UpgradeReady" : string.Create(CultureInfo.InvariantCulture, $"{owned:N0}/{needed.Value:N0}"));
    }
}
