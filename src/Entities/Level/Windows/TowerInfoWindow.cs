using System.Globalization;
using Engine.Objects;
using Engine.Text;
using Engine.Ui.Layout;
using Entities.Level.Attachments;
using Entities.Level.TargetResolvers;
using Entities.Level.Towers;
using Entities.Level.Towers.View;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Localization;
using Tesk.View.Windows;

namespace Entities.Level.Windows;

public sealed record TowerInfoWindowContext(TowerInstance TowerInstance);

/// <summary>Everything about one tower.</summary>
public sealed class TowerInfoWindowController : WindowController<TowerInfoWindowContext>
{
    public static readonly Template<TowerInfoWindowController> Template = new("Windows/TowerInfo", static () => Kit.Window("Level/Tower", Fill));

    public Label _Title = null!;
    public TowerDisplay _TowerDisplay = null!;
    public Label _Targeting = null!;
    public SceneObject _Stats = null!;

    public TowerDisplay TowerDisplay => _TowerDisplay;

    protected override void PrepareToOpenWindow(TowerInfoWindowContext context)
    {
        var tower = context.TowerInstance;
        _Title.Show(TowerDisplay.NameOf(tower.Definition));
        _TowerDisplay.SetTower(tower);
        tower.TryGetAttachmentConfig(out var config);
        _Targeting.Show(TowerTexts.LongTargeting(config));
        _Stats.Transform.DestroyChildren();
        foreach (var (icon, name, value) in TowerTexts.Facts(tower, config))
            Kit.Info(_Stats, icon, name, value);
    }

    private static TowerInfoWindowController Fill(WindowFrame frame)
    {
        var row = Kit.Box(frame.Body, "Tower");
        row.Add(new LayoutElement { MinHeight = 176, PreferredHeight = 176 });
        var card = Kit.Box(row, "Card").At(0, 6, 164, 160);
        var tower = TowerDisplay.Create(card, Kit.Card(card));
        var stats = Kit.Box(row, "Stats").At(178, 4, 298, 172);
        stats.Add(new VerticalLayout { Spacing = 5, FillsWidth = true });
        var targeting = Kit.Text(frame.Body, "", 17);
        targeting.Object.Add(new LayoutElement { MinHeight = 26 });
        return new TowerInfoWindowController { _Title = frame.Title, _TowerDisplay = tower, _Targeting = targeting, _Stats = stats };
    }
}

/// <summary>What towers do, in words.</summary>
public static class TowerTexts
{
    private const float CLOSE = .35f;
    private const float MEDIUM = .65f;

    public static string ShortTargeting(IAttachmentConfig? config) => Targeting(config) is { Length: > 0 } kind ? "Towers/Short." + kind : "";

    public static string LongTargeting(IAttachmentConfig? config) => Targeting(config) is { Length: > 0 } kind ? "Towers/Long." + kind : "";

    /// <summary>Icon, name and value of everything that is worth knowing.</summary>
    public static IEnumerable<(string Icon, string Name, string Value)> Facts(TowerInstance tower, IAttachmentConfig? config)
    {
        yield return ("power-star", "Towers/Power", tower.Definition.GetItemPower(tower.Tier).ToString("N0", CultureInfo.InvariantCulture));
        if (config is null)
            yield break;

        if (Action(config) is { } action)
            yield return action;

        yield return ("clock", "Towers/Cooldown", string.Create(CultureInfo.InvariantCulture, $"{config.Cooldown:0.##}s"));
        if (config is IWeaponWithRangeConfig weapon)
            yield return ("range", "Towers/Range", Range(weapon.WeaponRelativeRange));
    }

    private static (string Icon, string Name, string Value)? Action(IAttachmentConfig config) => config switch
    {
        CoinAttachmentConfig coins => ("run-coin", "Towers/CoinsGained", Number(coins.CoinGain)),
        ShieldAttachmentConfig shield => ("shield", "Towers/ShieldAmount", Number(shield.ShieldGain)),
        HealAttachmentConfig heal => ("repair-cross", "Towers/HealAmount", Number(heal.Heal)),
        BoostAbilityRefillAttachmentConfig boost => ("boost-bolt", "Towers/BoostRefill", Number(boost.TimeRefill) + "s"),
        IWeaponConfig weapon => ("sword", "Towers/Damage", Number(weapon.Damage)),
        _ => null,
    };

    private static string Range(float share) => new LocalizedTextField("Towers", share < CLOSE ? "Close" : share < MEDIUM ? "Medium" : "Far").ToString();

    private static string Number(float value) => value.ToString("#,0.#", CultureInfo.InvariantCulture);

    private static string Targeting(IAttachmentConfig? config) => config switch
    {
        ITargetingTowerConfig { TargetResolver: var resolver } => resolver switch
        {
            ClosestEnemyResolver => "Closest",
            StrongestEnemyResolver => "Strongest",
            WeakestEnemyResolver => "Weakest",
            RandomEnemyResolver or RandomEnemyWithEffectResolver => "Random",
            PlayerTargetResolver => "Self",
            _ => "",
        },
        DirectionalLaserWeaponConfig { LaserType: DirectionalLaserWeaponConfig.Type.Static } => "Line",
        DirectionalLaserWeaponConfig { LaserType: DirectionalLaserWeaponConfig.Type.Sweeping } => "Sweep",
        DirectionalLaserWeaponConfig => "",
        _ => "Self",
    };
}
