using System.Globalization;
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Tweening;
using Engine.Ui.Layout;
using Entities.Audio;
using Entities.Economy;
using Entities.Level.Towers.Definitions;
using Entities.Level.Towers.View;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.Localization;
using Tesk.View.Windows;

namespace Entities.Loadout.View;

/// <summary>A tower of the collection: what it does, what the next level brings, and the ways to upgrade and to equip it.</summary>
public sealed class LoadoutTowerWindowController : WindowController<ATowerDefinition>
{
    public static readonly Template<LoadoutTowerWindowController> Template = new("Windows/LoadoutTower", static () => Kit.Window("Level/Tower", Fill));

    private const float STATS_HEIGHT = 198;

    public Label _Title = null!;
    public TowerDisplay _TowerDisplay = null!;
    public Label _LevelText = null!;
    public SceneObject _Stats = null!;
    public TowerTierDisplay[] _Tiers = [];
    public SceneObject _PerksHead = null!;
    public SceneObject _Perks = null!;
    public Bar _UpgradeMaterialsDisplay = null!;
    public GameButton _UpgradeButton = null!;
    public PriceTag _UpgradePriceDisplay = null!;
    public GameButton _EquipButton = null!;

    private ATowerDefinition Tower => CurrentContext;

    protected override void OnCreate()
    {
        base.OnCreate();
        _UpgradeButton.Clicked.AddListener(Upgrade);
        _EquipButton.Clicked.AddListener(Equip);
    }

    protected override void PrepareToOpenWindow(ATowerDefinition context)
    {
        _Title.Show(TowerDisplay.NameOf(context));
        UpdateDisplays();
    }

    private static LoadoutTowerWindowController Fill(WindowFrame frame)
    {
        var row = Kit.Box(frame.Body, "Tower");
        row.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(0, STATS_HEIGHT));
        var card = Kit.Box(row, "Card").At(0, 2, 164, 160);
        var tower = TowerDisplay.Create(card, Kit.Card(card));
        var level = Kit.Value(row, "", 19).At(0, 168, 164, 26);
        var stats = Kit.Box(row, "Stats").At(178, 0, 298, STATS_HEIGHT);
        stats.Add(new VerticalLayout { Spacing = 5, FillsWidth = true, Alignment = ChildAlignment.MiddleCenter });
        AddSection(frame.Body, "Loadout/Tiers");
        var tiers = Kit.Row(frame.Body, 48, 10);
        var perksHead = AddSection(frame.Body, "Loadout/Perks");
        var perks = Kit.Column(frame.Body, 6);
        var materials = Kit.Row(frame.Body, 30, 8, sharesWidth: false);
        Kit.Icon(materials, "tower-part", 30);
        var bar = Kit.Bar(materials, "parts", 24).Sized(430, 24);
        var buttons = Kit.Row(frame.Body, 78, 12);
        var equip = Kit.Button(buttons, "Loadout/Equip", ButtonColor.Blue, ButtonSize.Large);
        var upgrade = Kit.Button(buttons, "Loadout/Upgrade", ButtonColor.Green, ButtonSize.Large);
        return new LoadoutTowerWindowController
        {
            _Title = frame.Title,
            _TowerDisplay = tower,
            _LevelText = level,
            _Stats = stats,
            _Tiers = [.. Enumerable.Range(0, ATowerDefinition.MAX_TIER).Select(_ => TowerTierDisplay.Create(tiers, 48))],
            _PerksHead = perksHead,
            _Perks = perks,
            _UpgradeMaterialsDisplay = bar,
            _UpgradeButton = upgrade,
            _UpgradePriceDisplay = upgrade.AddPrice("coin", ""),
            _EquipButton = equip,
        };
    }

    private static SceneObject AddSection(SceneObject body, string title)
    {
        var head = Kit.Section(body, title);
        head.Object.Add(new LayoutElement { MinHeight = 20 });
        return head.Object;
    }

    private void UpdateDisplays()
    {
        _TowerDisplay.SetTower(Tower.CreateInstance());
        _LevelText.Show(LoadoutTexts.Level(Tower.CurrentLevel));
        ShowFacts();
        for (int i = 0; i < _Tiers.Length; i++)
            _Tiers[i].SetTower(Tower, i + 1, isCurrent: false);

        _PerksHead.SetActive(TowerPerkDisplay.ShowAll(_Perks, Tower));
        ShowPrice();
        _EquipButton.Label.Show(Tower.IsEquipped ? "Loadout/Move" : "Loadout/Equip");
        _EquipButton.Interactable = Tower != AGame.Need<LoadoutManager>().CurrentHero.FixedTower;
    }

    /// <summary>Behind what an upgrade makes better stands the next value.</summary>
    private void ShowFacts()
    {
        _Stats.Transform.DestroyChildren();
        var tower = Tower.CreateInstance();
        foreach (var fact in TowerTexts.Facts(tower))
            Kit.Info(_Stats, fact.Icon, fact.Name, fact.Value + Promise(fact.Next));

        tower.TryGetAttachmentConfig(out var config);
        if (TowerTexts.ShortTargeting(config) is { Length: > 0 } targeting)
            Kit.Info(_Stats, "crosshair", "Loadout/Targets", targeting);
    }

    private static string Promise(string next) => next.Length == 0
        ? ""
        : RichTextBuilder.CachedBuilder.Reset().AddText(" > ").BeginColorRGB(Palette.Color("gain")).AddText(next).EndColor().Export(clear: true);

    private void ShowPrice()
    {
        Tower.GetNextUpgradePrice(out var price, out _);
        LoadoutTexts.ShowMaterials(_UpgradeMaterialsDisplay, Tower);
        bool canPay = AGame.Need<ICurrencyManager>().HasEnoughCurrency(price);
        _UpgradePriceDisplay.Object.SetActive(!Tower.IsMaxLevel);
        _UpgradePriceDisplay.Show(MoneyKit.IconOf(price.CurrencyDefinition!), price.GetValue<int>().ToString("N0", CultureInfo.InvariantCulture), canPay);
        _UpgradeButton.Interactable = Tower is { IsMaxLevel: false, HasEnoughCurrencyForNextUpgrade: true };
    }

    private void Upgrade()
    {
        if (!Tower.HasEnoughCurrencyForNextUpgrade)
            return;

        AGame.Need<LoadoutManager>().UpgradeTower(Tower);
        Sfx.Play("SFX_Upgrade2");
        var picture = _TowerDisplay._Picture.Transform;
        Tweens.Punch(() => picture.LocalScale, scale => picture.LocalScale = scale, new Vector3(.15f), .35).SetTarget(this);
        UpdateDisplays();
    }

    private void Equip()
    {
        AGame.Service<LoadoutController>()?.InitializeEquipping(Tower);
        CloseWindow();
    }
}
