using Engine.Device;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;
using Tesk.Saving;
using Tesk.Tests.UniversalOffers;
using Tesk.UniversalOffers;

namespace Tesk.Tests.Purchasing;

/// <summary>The player gives up a game, and continues with another one that lacks some purchases.</summary>
public sealed class PaidPurchasesTests : IDisposable
{
    private readonly OfferGame _game = new(CreateOffers);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Another_game_gets_every_purchase_once(bool hasStore)
    {
        Buy("gems-100", "gems-100", "gems-250", "pass");
        var reports = new List<Product>();
        ContinueWithNewGame(hasStore);
        Assert.Equal(457, _game.GetBalance(_game.Gems));
        _game.Purchasing.OnPurchaseClaimedEvent += reports.Add;
        Buy("gems-100");
        _game.Restart();
        _game.Purchasing.RestoreTransactions();
        _game.Game.StepSeconds(1);
        Assert.Equal(557, _game.GetBalance(_game.Gems));
        Assert.False(Assert.Single(reports).IsCarriedOver);
    }

    [Fact]
    public void Purchases_of_another_device_are_granted_when_they_are_merged()
    {
        Buy("gems-100", "pass");
        string text = _game.PaidPurchases.GetText();
        PlayerFiles.Erase([], []);
        _game.Restart();
        Buy("gems-250", "pass");
        Assert.Equal(257, _game.GetBalance(_game.Gems));

        // A product that can only be bought once counts once. The one that no longer exists may return.
        text = text.Replace("{\"Products\":{", "{\"Products\":{\"t\":\"discontinued\",");
        var reports = new List<Product>();
        _game.Purchasing.OnPurchaseResultEvent += (product, _, _, _) => reports.Add(product);
        Assert.Equal((true, false), (_game.PaidPurchases.Merge(text), _game.PaidPurchases.Merge(text)));
        Assert.Equal(357, _game.GetBalance(_game.Gems));
        Assert.Equal(("gems-100", true), (Assert.Single(reports).ID, reports[0].IsCarriedOver));
        _game.Game.StepSeconds(1);
        _game.Kill();
        Assert.Equal(357, _game.GetBalance(_game.Gems));
        Assert.Contains("discontinued", _game.PaidPurchases.GetText());
        Assert.Empty(_game.Game.Errors);
    }

    [Fact]
    public void A_purchase_that_cannot_be_granted_yet_is_tried_again()
    {
        TestClaims.ShouldRefuse = true;
        _game.PaidPurchases.Merge("""{"Products":{"t":"gems-100"}}""");
        Assert.Equal((0, 0), (_game.Purchasing.TryToApplyPendingPurchases(), _game.GetBalance(_game.Gems)));
        TestClaims.ShouldRefuse = false;
        Assert.Equal((1, 0), (_game.Purchasing.TryToApplyPendingPurchases(), _game.Purchasing.TryToApplyPendingPurchases()));
        Assert.Equal(100, _game.GetBalance(_game.Gems));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("{}")]
    [InlineData("""{"Products":null}""")]
    [InlineData("""{"Products":{"":"gems-100","t":null}}""")]
    [InlineData("""{"Products":{"t-1":"gems-100","t-2":{}}}""")]
    [InlineData("""{"Products":{"t-1":"gems-1""")]
    public void Text_that_cannot_be_read_changes_nothing(string text)
    {
        Buy("gems-100");
        string before = _game.PaidPurchases.GetText();
        Assert.False(_game.PaidPurchases.Merge(text));
        Assert.Equal((before, 100), (_game.PaidPurchases.GetText(), _game.GetBalance(_game.Gems)));
    }

    [Fact]
    public void The_store_keeps_a_purchase_open_until_the_list_is_on_disk()
    {
        Buy("gems-100");
        string file = Assert.Single(Directory.GetFiles(_game.Game.SaveFolder, OfferGame.PLAYER_FILE + ".dat"));
        Directory.CreateDirectory(file + ".new");
        Buy("gems-250");
        Assert.Equal((350, 1), (_game.GetBalance(_game.Gems), CountOpen()));
        Directory.Delete(file + ".new");
        _game.Game.StepSeconds(3);
        Assert.Equal(0, CountOpen());

        static int CountOpen() => new JsonDataStorage<LocalStoreSave>(LocalStore.FILE, kluc: null, autoLoad: true).Data.Open.Count;
    }

    private void Buy(params string[] offers)
    {
        foreach (string offer in offers)
        {
            _game.Buy(offer);
            _game.Game.StepSeconds(1);
        }
    }

    /// <summary>Without the store, it is also another computer.</summary>
    private void ContinueWithNewGame(bool hasStore)
    {
        PlayerFiles.Erase(hasStore ? [OfferGame.PLAYER_FILE, LocalStore.FILE] : [OfferGame.PLAYER_FILE], []);
        _game.Restart();
    }

    private static ABaseOfferDefinitionProvider[] CreateOffers(OfferGame game)
    {
        return [Offer("gems-100", 100), Offer("gems-250", 250), Offer("pass", 7)];

        TestProvider Offer(string product, int gems) =>
            new() { _UniqueID = product, _PricingData = new PricingData(product), Goods = OfferGame.Amount(game.Gems, gems) };
    }
}
