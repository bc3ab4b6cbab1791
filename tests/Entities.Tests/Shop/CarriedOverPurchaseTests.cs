using Engine.Assets;
using Engine.Input;
using Entities.Authentication;
using Entities.Economy;
using Entities.Offers;
using Entities.Rewards.Chests;
using Entities.Rewards.Reveal;
using Entities.Shop;
using Newtonsoft.Json.Linq;
using Players;
using Tesk.Analytics;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.GameServices.Authentication;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;
using Tesk.Rewards.CurrencyRewards;
using Tesk.View.Windows;
using Testing;

namespace Entities.Tests.Shop;

/// <summary>The player has given up a game in which they had bought something.</summary>
public sealed class CarriedOverPurchaseTests : IDisposable
{
    private readonly GameSession _game = new();

    private static int Gems => AGame.Require<ICurrencyManager>().GetCurrencyPocket<int>(CurrencyGlobalData.Gems)!.Value;

    private static PaidPurchasesVariable Purchases => Assets.Load<PaidPurchasesVariable>("saves/paid-purchases");

    public void Dispose() => _game.Dispose();

    /// <summary>The stage doesn't matter, nor that an offer can't be bought twice in one game. The first purchase of gems is doubled.</summary>
    [Fact]
    public void All_purchases_arrive_and_share_a_window()
    {
        _game.StepSeconds(2);
        int gems = Gems;
        Merge(
            "gems-450", "gems-450", "gems-80", "no-adverts", "pack-launch", "pack-launch", "pack-launch-sale", "pack-admiral",
            "first-purchase", "discontinued");
        Assert.Equal((2, 2), (Count("gems-450"), Count("pack-launch")));
        var window = _game.StepUntilOpen<ClaimWindowController>();
        Assert.Equal("Your purchases", window._TitleText.Text);

        // Some of the chests contain more.
        int shown = window.CurrentContext.Reward.ExtractAndSumUpCurrencyInstances()
            .Find(static reward => reward.CurrencyDefinition == CurrencyGlobalData.Gems)!.CurrencyAmount.GetValue<int>();
        Assert.Equal(Gems - gems, shown);
        Assert.InRange(shown, 900 + 450 + 80 + 3 * 400 + 900 + 150, 4000);
        AGame.Require<WindowManager>().CloseAllWindows();
        _game.StepSeconds(5);
        Assert.Empty(AGame.Require<WindowManager>().OpenedWindows);
        Assert.Equal(Gems, (int)AGame.Require<ICurrencyManager>().GetCurrencyPocket<int>(CurrencyGlobalData.Gems)!.DisplayValue);

        gems = Gems;
        _game.Restart();
        _game.StepSeconds(5);
        Assert.Equal(gems, Gems);
        Assert.DoesNotContain(
            FileInUse.ReadLines(LocalAnalyticsImplementation.FilePath).Select(JObject.Parse),
            static line => line.Value<string>("event")?.Contains("purchase") == true);
        Assert.Empty(_game.Errors);
    }

    /// <summary>The backup includes the account, which is on this device, too.</summary>
    [Fact]
    public void A_backup_that_is_older_than_a_purchase_gets_it()
    {
        _game.StepSeconds(2);
        int gems = Gems;
        var backup = Directory.GetFiles(_game.SaveFolder, "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetFileName(file).Split('.')[0] is not ("player" or "analytics" or LocalStore.FILE))
            .ToDictionary(static file => file, FileInUse.ReadBytes);
        AGame.Require<IPurchasingManager>().InitiatePurchase("gems-80");
        _game.StepUntilOpen<TrialPurchaseWindowController>();
        new ScriptedPointer().Click("Shop/GetIt");
        _game.StepUntil(() => Gems > gems, "the purchase arrived");
        _game.StepSeconds(2);
        foreach (var (file, content) in backup)
            File.WriteAllBytes(file, content);

        _game.Kill();
        Assert.Equal(gems + 80, Gems);
        _game.StepUntilOpen<ClaimWindowController>();
    }

    [Fact]
    public void During_a_run_the_player_gets_them_without_a_window()
    {
        _game.Play();
        int gems = Gems;
        Merge("first-purchase", "gems-80");
        _game.StepSeconds(3);
        Assert.Equal(gems + 230, Gems);
        Assert.Empty(AGame.Require<WindowManager>().OpenedWindows);
        _game.Levels.CloseLevel(showOverlay: true);
        _game.StepUntilOpen<ClaimWindowController>();
    }

    /// <summary>The other purchase already gives a chest a day.</summary>
    [Fact]
    public void Those_who_bought_the_first_offer_twice_get_its_chests_twice()
    {
        int chests = 0;
        AGame.GlobalEventAggregator!.Register<EventChestClaimed>(_ => chests++);
        Merge("first-purchase");
        Assert.Equal(0, chests);
        Merge("first-purchase");
        Assert.Equal(4, chests);
    }

    [Fact]
    public void They_are_gone_with_a_deleted_account()
    {
        _game.StepSeconds(6);
        Merge("gems-80");
        Assert.True(_game.Run(((ZRVAuthenticationManager)AGame.Require<AuthenticationManager>()).DeleteAccountWithData));
        _game.Restart();
        Assert.Empty(Purchases.GetValue().Products);
    }

    private static int Count(string offer) => LocalOfferManager.Current!.OfferPurchasedCount(offer);

    private static void Merge(params string[] products)
    {
        var purchases = JObject.FromObject(products.ToDictionary(static _ => Guid.NewGuid().ToString()));
        Assert.True(Purchases.Merge(new JObject { ["Products"] = purchases }.ToString()));
    }
}
