/*
 * Prepares a saved game and measures what each offer gives, from which CheckBelongings later works
 * out what a player must own. PrepareBeginning takes the files and balances first and only then
 * buys the offers in the same session, so the purchases aren't in the saved files. The helpers
 * look up variants, prices, purchase counts and balances in whatever game is running, so they need
 * one that has loaded.
 */
using Engine.Assets;
using Entities.Economy;
using Entities.Level.Collection;
using Entities.Offers;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.Saving;
using Tesk.Skipits;
using Tesk.UniversalOffers;

namespace Players.Exploring;

public sealed partial class PurchaseWorld
{
    private const string NO_ADVERTS = "no-adverts";

    /// <summary>Just enough for one purchase.</summary>
    private const int START_GEMS = 50;

    /// <summary>Everything that the events buy, by file name.</summary>
    private static readonly string[] Offers = ["gems-80", "pack-launch", "first-purchase", NO_ADVERTS, "tokens-3", "coins-500", "deal-parts", LAST_OFFER];

    /// <summary>Saves the player's game, and then buys each offer once to learn what it gives.</summary>
    private static Beginning PrepareBeginning()
    {
        // Disposed in reverse order, so the game ends before the store that it buys from.
        using var store = new ScriptedStore();
        using var game = new GameSession();
        ExperiencedPlayer.SetProgress(completedStage: 8, currentStage: 9);
        AGame.Require<ICurrencyManager>().SetCurrency(CurrencyGlobalData.Gems, START_GEMS, DirtyFlag.OnEndOfFrame);
        game.StepSeconds(2);
        // The balances are read after a restart, so they are what the save brings back and not
        // just what was in memory.
        game.Restart();
        game.StepSeconds(2);
        // Must come before the purchases below. Contents starts empty and is filled by the loop.
        var beginning = new Beginning(game.WallClock.GetUtcNow(), game.ReadFiles(), Belongings.Read(), []);
        foreach (string offer in Offers)
        {
            var before = Belongings.Read();
            // Read before the purchase, while the variant that is about to be bought is still the
            // current one.
            int price = GetPrice(GetProvider(offer).GetCurrentBaseOffer()!);
            store.NextResponse = Paid;
            BusyPlayer.Buy(offer);
            game.StepSeconds(.5);
            // The difference between the two readings, with the price added back, as
            // CheckBelongings subtracts the price of each variant itself. If an offer took 100
            // gems down to 60 and gave 3 tokens, the difference is -40 gems and 3 tokens, and
            // adding the price of 40 leaves 3 tokens.
            beginning.Contents[offer] = Belongings.Read() + before * -1 + new Belongings(0, price, 0, 0);
        }

        return beginning;
    }

    private static ABaseOfferDefinitionProvider GetProvider(string offer) => Assets.Load<ABaseOfferDefinitionProvider>("shop/offers/" + offer);

    /// <summary>Returns the offer and its sales.</summary>
    private static List<IBaseOffer> GetVariants(string offer)
    {
        var all = new List<IBaseOffer>();
        GetProvider(offer).PopulateAllOffers(all);
        return all;
    }

    /// <summary>
    /// Adds up the purchases of the offer and its sales, as each variant is counted under its own
    /// id.
    /// </summary>
    private static int GetCount(string offer) => GetVariants(offer).Sum(GetCount);

    private static int GetCount(IBaseOffer variant) => LocalOfferManager.Current!.OfferPurchasedCount(variant.OfferID);

    /// <summary>In gems.</summary>
    private static int GetPrice(IBaseOffer variant) =>
        variant.PricingType == PricingType.VirtualCurrency ? variant.GetAllPrices().Sum(static price => price.GetValue<int>()) : 0;

    /// <param name="Contents">What each offer gives.</param>
    private sealed record Beginning(DateTimeOffset Time, Dictionary<string, byte[]> Files, Belongings Belongings, Dictionary<string, Belongings> Contents);

    /// <param name="Parts">Those for all towers.</param>
    private readonly record struct Belongings(int Coins, int Gems, int Tokens, int Parts)
    {
        public static Belongings Read() => new(
            GetBalance(CurrencyGlobalData.SoftCurrency), GetBalance(CurrencyGlobalData.Gems), GetBalance(AGame.Require<SkipitsManager>().Currency),
            AGame.Require<LoadoutManager>().AllTowers.Sum(static tower => tower.MaterialCount));

        public static Belongings operator +(Belongings a, Belongings b) => new(a.Coins + b.Coins, a.Gems + b.Gems, a.Tokens + b.Tokens, a.Parts + b.Parts);

        /// <summary>
        /// A count of -1 turns an addition into a subtraction, which PrepareBeginning uses.
        /// CheckBelongings multiplies by the number of purchases, where 0 leaves nothing.
        /// </summary>
        public static Belongings operator *(Belongings a, int count) => new(a.Coins * count, a.Gems * count, a.Tokens * count, a.Parts * count);

        public override string ToString() => $"{Coins} coins, {Gems} gems, {Tokens} tokens, {Parts} parts";

        private static int GetBalance(ABaseCurrencyDefinition currency) =>
            AGame.Require<ICurrencyManager>().GetCurrencyPocket(currency)!.CurrencyAmount.GetValue<int>();
    }
}
