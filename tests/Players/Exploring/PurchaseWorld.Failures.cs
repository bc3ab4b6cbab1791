/*
 * Makes parts of the running game throw, to show that purchases still arrive when something that
 * reacts to them fails. Each event calls Break with one of the methods below, which hook into the
 * managers of the current game. Break then records the failure, so that IsPossible doesn't offer
 * it again before the next start and ComeToRest knows which checks to relax.
 */
using Entities.Level.Collection;
using Entities.Rewards.Claiming;
using Entities.Rewards.Towers;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.Purchasing;
using Tesk.Rewards;
using Tesk.UniversalOffers;
using Tesk.View.Windows;

namespace Players.Exploring;

/// <summary>Listeners and claimers that throw. They belong to the running game, so the next start ends them.</summary>
public sealed partial class PurchaseWorld
{
    private const string COUNTERS_FAIL = "counters start to fail";
    private const string TOWERS_FAIL = "labels of towers start to fail";
    private const string SHOP_FAILS = "cards of the shop start to fail";
    private const string WINDOWS_FAIL = "windows with rewards start to fail";
    private const string PARTS_FAIL = "parts can't be granted until the next start";

    /// <summary>
    /// If the game let this exception through to the event, Explorer would report it under the rule
    /// "Nothing throws a InvalidOperationException".
    /// </summary>
    private static void Fail() => throw new InvalidOperationException("This fails on purpose.");

    private static void BreakCounters()
    {
        var money = AGame.Require<ICurrencyManager>();
        money.SignalOnCurrencyChange.AddListener(static (_, _) => Fail());
        money.SignalOnCurrencyDisplayValueChange.AddListener(static (_, _) => Fail());
    }

    private static void BreakTowers() => AGame.Require<LoadoutManager>().MaterialCountChangedSignal.AddListener(static (_, _) => Fail());

    private static void BreakShop()
    {
        var purchasing = AGame.Require<IPurchasingManager>();
        purchasing.OnPurchaseClaimedEvent += static _ => Fail();
        purchasing.OnPurchaseResultEvent += static (_, _, _, _) => Fail();
        purchasing.OnStateChange.AddListener(Fail);
        AGame.Require<OfferManager>().OfferPurchased.AddListener(static (_, _) => Fail());
        AGame.Require<GlobalRewardClaimer>().RewardClaimedSignal.AddListener(static (_, _, _) => Fail());
    }

    private static void BreakWindows()
    {
        var claimer = AGame.Require<GlobalRewardClaimer>();
        // Both fields share one definition in which nothing is set. This is the only failure here
        // that doesn't go through Fail.
        claimer._ClaimWindow = claimer._SimpleOverlayClaimWindow = new WindowDefinition();
    }

    /// <summary>
    /// Goes in front of the claimers that the list already has. ComeToRest skips its first check of
    /// belongings while this failure lasts, as the parts may only arrive after the next start.
    /// </summary>
    private static void BreakParts() => AGame.Require<GlobalRewardClaimer>().MultiRewardSilentClaimer.RewardClaimers.Insert(0, new BrokenClaimer());

    private void Break(string name, Action action)
    {
        action();
        _failures.Add(name);
        // Unlike _failures, this survives Start. ComeToRest starts the game before it looks at the
        // logged errors, and would otherwise blame the failures made here.
        _hasBrokenAnything = true;
    }

    private sealed class BrokenClaimer : ARewardClaimer<TowerMaterialRewardInstance>
    {
        protected override bool TryGrant(TowerMaterialRewardInstance reward, ClaimResultContext context)
        {
            Fail();
            // Never reached, but the compiler can't tell that Fail always throws.
            return false;
        }
    }
}
