/*
 * Checks what must hold once a sequence of events has come to rest. ComeToRest waits for open
 * payments, checks the belongings, buys something, kills and starts the game, and checks again,
 * now without exceptions for missing reports. CheckPayments compares the store's purse with the
 * purchases, and CheckBelongings compares the player's balances with those of the beginning plus
 * what was bought since. Each broken rule is thrown by Require and ends the sequence.
 */
using Engine.Assets;
using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;
using Tesk.Saving;
using Tesk.UniversalOffers;
using Tesk.View.Windows;

namespace Players.Exploring;

public sealed partial class PurchaseWorld
{
    /// <summary>No event buys it.</summary>
    private const string LAST_OFFER = "gems-1000";

    private static readonly string[] OneTimeOffers = ["pack-launch", "first-purchase", NO_ADVERTS];

    /// <summary>
    /// Explorer groups faults by the rule, so its text stays the same and whatever varies goes into
    /// the details. These are built even if the condition holds, so they must not fail then.
    /// </summary>
    private static void Require(bool condition, string rule, string details)
    {
        if (!condition)
            throw new BrokenRuleException(rule, details);
    }

    /// <summary>Lets all payments arrive, buys something else, and starts the game once more.</summary>
    private void ComeToRest()
    {
        _game.IsDiskFull = false;
        if (_game.Levels.IsLevelPlaying)
            LeaveRun();

        var purchasing = AGame.Require<IPurchasingManager>();
        // Decided before time passes, as the wait itself can end the purchase. A slow response
        // counts even if the game has given up on it, so that its payment can still arrive.
        bool isWaiting = purchasing.PurchaseInProgress || _slowResponses.Count > 0;
        Pass(isWaiting ? SLOW_SECONDS : 3, TimeSpan.FromHours(3));
        Require(
            !purchasing.PurchaseInProgress && !purchasing.RestoringTransactions, "No purchase blocks the shop for more than a minute",
            $"it waits for '{purchasing.CurrentPurchaseID}'");

        // The next start brings what the store hasn't reported and what has failed.
        if (!_isReportMissing && !_failures.Contains(PARTS_FAIL))
            CheckBelongings();

        // Tests that the shop still works before the restart. As no event buys this offer, an
        // unfinished order can't be for the same product. It is in Offers, so the check after the
        // restart expects its contents too.
        BuyAnother(LAST_OFFER);
        // Also clears _failures and _isReportMissing, which is why the checks below need no
        // condition.
        Start(_game.Kill);
        CheckPayments();
        CheckBelongings();
        BuyAnother("gems-80");

        // Listeners and claimers that fail are logged, and so is a full disk.
        string[] errors = _hasBrokenAnything ? [] : [.. _game.Errors.Where(static error => !error.Contains("Could not write", StringComparison.Ordinal))];
        Require(errors.Length == 0, "Nothing is logged as an error", string.Join(" | ", errors.Take(3)));
    }

    private void BuyAnother(string offer)
    {
        AGame.Require<WindowManager>().CloseAllWindows();
        Pass(seconds: 3);
        // Counted after the pause, so a late payment for the same offer isn't mistaken for the new
        // purchase. From 2, the count must become exactly 3.
        int count = GetCount(offer);
        Order(offer, Paid);
        Pass(seconds: 1);
        Require(GetCount(offer) == count + 1, "Players can always buy something else", $"'{offer}' can't be bought");
    }

    private void CheckPayments()
    {
        var store = ReadStore();
        Require(
            store.Open.Count == 0, "The store knows what has arrived", $"it still reports {Join(store.Open.Select(static purchase => purchase.ProductID))}");
        // Purchases from other devices weren't paid from this store's purse.
        var ownPurchases = PaidPurchases.Where(static purchase => !purchase.Key.StartsWith(FOREIGN, StringComparison.Ordinal));
        string[] own = [.. ownPurchases.Select(static purchase => purchase.Value)];
        decimal price = own.Sum(static product => (decimal)StoreCatalog.Instance.Find(product)!._Price);
        decimal spent = (decimal)StoreCatalog.Instance._MaxPlayMoney - store.Purse.Balance;
        // More spent than the price means that a payment got lost or was taken twice, and less
        // means that something arrived for free.
        Require(spent == price, "Players pay once for what they get", $"{spent} was paid for {Join(own)}, which cost {price}");
        foreach (string offer in OneTimeOffers)
        {
            int count = own.Count(GetProvider(offer).ContainsProduct);
            // Another game may sell the offer once more, so the limit ends with GAME_CHANGES.
            Require(count <= 1 || _hasChangedGame, "One-time offers are sold once", $"'{offer}' was sold {count} times");
        }
    }

    private void CheckBelongings()
    {
        // Adds contents minus price for each purchase. If an offer gives 3 tokens for 20 gems and
        // was bought twice, that is 6 tokens more and 40 gems less. Sales share the contents but
        // are charged at their own price, and offers for real money cost 0 gems.
        var expected = Beginnings.Value.Belongings;
        foreach (string offer in Offers)
        {
            foreach (var variant in GetVariants(offer))
                expected += (Beginnings.Value.Contents[offer] + new Belongings(0, -GetPrice(variant), 0, 0)) * GetCount(variant);

            // Only offers for real money are compared with the paid purchases. An offer without a
            // current variant yields null, which is unequal too, and is skipped.
            if (GetProvider(offer).GetCurrentBaseOffer()?.PricingType != PricingType.RealCurrency)
                continue;

            // Players who have removed the adverts in two games have no use for the second time.
            int count = GetCount(offer);
            // Includes purchases from other devices, unlike CheckPayments, as they must arrive
            // here as well.
            int paidCount = PaidPurchases.Values.Count(GetProvider(offer).ContainsProduct);
            Require(
                count == paidCount || (offer == NO_ADVERTS && count == 1), "Everything that was paid for arrives once",
                $"'{offer}' was paid {paidCount} times, and arrived {count} times");
        }

        Require(Belongings.Read() == expected, "Each purchase gives and costs what it should", $"the player has {Belongings.Read()} instead of {expected}");
        bool areAdvertsRemoved = Assets.Load<PersistentBoolVariable>("saves/no-adverts").Value;
        // Holds in both directions: adverts that vanish without a payment break the rule, and so
        // does a payment that leaves them.
        Require(areAdvertsRemoved == PaidPurchases.Values.Contains(NO_ADVERTS), "Only players who have paid for it see no adverts", $"{areAdvertsRemoved}");
    }
}
