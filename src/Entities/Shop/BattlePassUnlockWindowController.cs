using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui.Layout;
using Entities.Economy.Offers.View;
using Entities.View;
using Tesk.Rewards;
using Tesk.Rewards.CurrencyRewards;
using Tesk.Rewards.Display;
using Tesk.Seasonality.ModuleBundles.BattlePass;
using Tesk.Seasonality.ModuleBundles.BattlePass.UI;
using Tesk.Seasonality.ModuleBundles.MultiBattlePass;
using Tesk.StateControls.Toggles;
using Tesk.Utils.VisualPresets;
using Tesk.View.Windows;

namespace Entities.Shop;

/// <summary>Sells a track of the season's pass: what the player gets at once, and all that the track holds.</summary>
public sealed class BattlePassUnlockWindowController : WindowController<BattlePassTrackContext>
{
    public static readonly Template<BattlePassUnlockWindowController> Template = new("Windows/BattlePassUnlock", static () => Kit.Window("", Fill));

    private const float WIDTH = 476;

    public required OfferDisplay _OfferDisplay;
    public VisualSwitcherBundle _VisualSwitchers = new();

    /// <summary>On while no pass of the season has a bought track: then all of them can be bought together.</summary>
    public AToggleableBehaviour? _TogglePurchaseAll;

    /// <summary>All that the track still has to give.</summary>
    public required ARewardInstanceDisplayController _UnlockableRewardDisplay;

    /// <summary>What the player has earned already.</summary>
    public required ARewardInstanceDisplayController _ClaimableRewardDisplay;
    public required Label _Title;
    public required SceneObject _AtOnce;

    protected override void PrepareToOpenWindow(BattlePassTrackContext context)
    {
        base.PrepareToOpenWindow(context);
        var track = context.TrackDefinition;
        _Title.Show(track.NameLocalized);
        _OfferDisplay.SetInstance(track.Offer?.GetCurrentBaseOffer());
        _VisualSwitchers.ApplyPresets(track.Visual);
        _TogglePurchaseAll?.State = IsNothingPurchased(context.Module);
        ShowRewards(context.Module, track);
        context.Module.TrackUnlocked.AddListener(OnTrackUnlocked);
    }

    protected override void OnWindowClosing()
    {
        CurrentContext.Module.TrackUnlocked.RemoveListener(OnTrackUnlocked);
        base.OnWindowClosing();
    }

    private static BattlePassUnlockWindowController Fill(WindowFrame frame)
    {
        var rewards = Kit.Column(frame.Body, 8);
        var atOnce = Kit.Column(rewards, 8);
        AddHead(atOnce, "Shop/YoursAtOnce").Golden();
        var claimable = AddRewards(atOnce);
        AddHead(rewards, "Shop/InAll");
        var all = AddRewards(rewards);
        var button = Kit.Button(frame.Body, "", ButtonColor.Blue, ButtonSize.Large).Fixed(WIDTH, 76);
        var display = frame.Body.Add(new OfferDisplay { _LocationID = "battle_pass" });
        display.SellWith(button);
        return new BattlePassUnlockWindowController
        {
            _OfferDisplay = display, _UnlockableRewardDisplay = all, _ClaimableRewardDisplay = claimable, _Title = frame.Title, _AtOnce = atOnce,
        };
    }

    private static Label AddHead(SceneObject parent, string text) => Kit.Title(parent, text, 19).Fixed(WIDTH, 28);

    private static ARewardInstanceDisplayController AddRewards(SceneObject parent)
    {
        var place = Kit.Box(parent, "Rewards");
        place.Add(new Tile { Sprite = Art.Sprite("panels/well") });
        place.Add(new FlowLayout { Spacing = new Vector2(22, 10), Padding = new Padding(14), Alignment = ChildAlignment.UpperLeft });
        return OfferCards.AddRewards(place, "tag");
    }

    private static bool IsNothingPurchased(BattlePassSeasonModule module)
    {
        MultiBattlePassSeasonModule? passes = null;
        module.ParentSeason?.TryGetModule(out passes, candidate => candidate.BattlePassModules.Contains(module.SeasonModuleID));
        return passes?.GetBattlePassModules().Any(static pass => pass.IsAnyTrackPurchased()) == false;
    }

    private void ShowRewards(BattlePassSeasonModule module, BattlePassTrackDefinition track)
    {
        var atOnce = module.GetTierRewardsUpToTier(module.CurrentTier, track, includeAlreadyClaimed: false);
        Show(_ClaimableRewardDisplay, atOnce);
        Show(_UnlockableRewardDisplay, module.GetTierRewardsUpToTier(module.MaxTrackTier, track, includeAlreadyClaimed: false));
        _AtOnce.SetActive(atOnce.Rewards.Count > 0);
    }

    private static void Show(ARewardInstanceDisplayController display, IRewardInstance reward)
    {
        display.CleanDisplay();
        display.SetRewardInstance(reward.FlattenAndSimplifyCurrencies());
    }

    private void OnTrackUnlocked(BattlePassTrackDefinition track) => CloseWindow();
}
