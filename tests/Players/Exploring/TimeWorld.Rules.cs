/*
 * Compares the game with what it was before an event, and throws a BrokenRuleException at the
 * first rule that doesn't hold. RememberBelongings has to run before the event, because
 * CheckLentSpeed and CheckEnergy measure from the values that it stores. CheckRules then runs the
 * checks that fit any event, while CheckEnergy is left to callers that know that no energy was
 * spent. ComeToRest is the ending, with a sequence and stricter demands of its own.
 */
using Engine.Assets;
using Engine.Frames;
using Entities.Leaderboards;
using Entities.Navigation;
using Entities.Shop.FirstPurchase;
using Tesk.Core.GlobalManager;
using Tesk.Timer;
using Tesk.UniversalOffers;
using Tesk.View.Screens;

namespace Players.Exploring;

/// <summary>What players can rely on, whatever happens to the clock.</summary>
public sealed partial class TimeWorld
{
    private static readonly string[] DailyOffers = ["free-gift", "wheel-daily", "deal-supplies"];

    private int _energyBefore;
    private DateTimeOffset _timeBefore;
    private TimeSpan _lentSpeedBefore;
    /// <summary>
    /// Game time of the frames that went through Step since RememberBelongings. Jumps of the wall
    /// clock aren't part of it.
    /// </summary>
    private double _steppedSeconds;

    /// <summary>The longest time that each timer may run. Offers make players wait for a day that they have already had.</summary>
    private static IEnumerable<(string Suffix, TimeSpan Limit)> MaxWaits =>
    [
        (TimerUtils.GetMidnightTimerID(DateTimeKind.Local), TimeSpan.FromDays(1)),
        (TimerUtils.GetMidnightTimerID(DateTimeKind.Utc), TimeSpan.FromDays(1)),
        (FirstPurchaseOfferManager.NEXT_REWARD_TIMER_ID, TimeSpan.FromDays(1) + TimeSpan.FromMinutes(1)),
        (Energy.RegenCurrencyDefinition.RegenTimerID, Energy.RegenCurrencyDefinition.RegenInterval),
        .. DailyOffers.Select(static offer => (offer + "_Expiration", TimeSpan.FromDays(2))),
    ];

    /// <summary>
    /// A provider that is missing, or has no current offer, counts as not available, because the
    /// patterns don't match null.
    /// </summary>
    private static bool IsAvailable(string offer) =>
        Assets.Load<ABaseOfferDefinitionProvider>("shop/offers/" + offer) is { IsAvailable: true } provider
        && provider.GetCurrentBaseOffer() is { IsAvailable: true };

    private static void CheckTimers()
    {
        var timers = AGame.Require<ITimerManager>();
        foreach (string id in timers.GetAllActiveTimerIDs().ToArray())
        {
            timers.GetRemainingTimeSpan(id, out var remaining);
            // A paused timer may be overdue, as it can't end while it is paused.
            if (remaining < -Tolerance && !timers.IsTimerPaused(id))
                throw new BrokenRuleException("Timers end in time", $"{id} is overdue by {-remaining}.");

            foreach (var (suffix, limit) in MaxWaits)
            {
                if (id.EndsWith(suffix, StringComparison.Ordinal) && remaining > limit + Tolerance)
                    throw new BrokenRuleException("Nobody waits longer than a period", $"{id} takes {remaining} instead of at most {limit}.");
            }
        }

        foreach (var ranking in LeaderboardDefinitionProvider.Instance.GetDefinitions())
        {
            // Rankings that reset within the tolerance are passed over, since their countdown may
            // be about to start again.
            if (ranking.ResetTime - Clock.UtcNow is { } expected && expected > Tolerance)
                CheckCountdown(ranking.UniqueID, ranking.TimerHandler!.GetRemainingTimeSpan(), expected);
        }
    }

    private static void CheckCountdown(string name, TimeSpan actual, TimeSpan expected)
    {
        // With 60 seconds expected, 58 or 62 pass and 56 fails.
        if ((actual - expected).Duration() > Tolerance)
            throw new BrokenRuleException("Countdowns are right", $"{name} shows {actual} instead of {expected}.");
    }

    private void RememberBelongings()
    {
        (_energyBefore, _timeBefore) = (Energy.Value, CorrectTime);
        (_lentSpeedBefore, _steppedSeconds) = (Speed.TempSpeedupRemaining, 0);
    }

    private void CheckRules()
    {
        if (_game.Errors.FirstOrDefault() is { } error)
            throw new BrokenRuleException("Nothing fails", error);

        if (_bookkeeper.Faults.Count > 0)
            throw new BrokenRuleException("Players keep what is theirs", string.Join("; ", _bookkeeper.Faults));

        if (_game.Loop.IsQuitting)
            throw new BrokenRuleException("The game stays open", "It quits.");

        CheckLentSpeed();
        CheckSeasons();
        CheckTimers();
        // Comes last because it may step more frames while it waits, which would shift what the
        // other checks measure.
        CheckInvariants();
    }

    private void CheckLentSpeed()
    {
        var remaining = Speed.TempSpeedupRemaining;
        // Only stepped frames may use it up. If 10:00 was left and 6 seconds were stepped, at
        // least 9:51 has to remain, including the tolerance, even if the wall clock has jumped by
        // a month. Frames stepped directly through _game aren't counted here.
        var expected = _lentSpeedBefore - TimeSpan.FromSeconds(_steppedSeconds);
        if (remaining < expected - Tolerance || remaining > Speed._Config.TempSpeedupDuration + Tolerance)
            throw new BrokenRuleException("Lent speed is only used up in battles", $"Of {_lentSpeedBefore}, {remaining} is left.");
    }

    /// <summary>Call it unless the player has spent some.</summary>
    private void CheckEnergy()
    {
        // A loss is reported even after the clock was changed. The amount gained is only judged
        // below if the clock has been right all along and something was missing.
        int gained = Energy.Value - _energyBefore;
        int missing = Energy.RegenCurrencyDefinition.RegenMax - _energyBefore;
        if (gained < 0)
            throw new BrokenRuleException("Energy is never lost", $"Of {_energyBefore}, {Energy.Value} is left.");

        // Hours that a clock shows again don't count twice.
        if (missing <= 0 || _wasClockChanged)
            return;

        var passed = CorrectTime - _timeBefore;
        double steps = passed / Energy.RegenCurrencyDefinition.RegenInterval;
        // If 2.4 intervals have passed and 10 are missing, 2 or 3 may return: the part of an
        // interval that had run before counts too. If just 1 is missing, 1 is enough.
        if (gained < Math.Min(missing, Math.Floor(steps)) || gained > Math.Ceiling(steps))
            throw new BrokenRuleException("Energy returns with time", $"After {passed}, {_energyBefore} has become {Energy.Value}.");
    }

    /// <summary>Some are broken for a moment while something moves.</summary>
    private void CheckInvariants()
    {
        const int MAX_CHECKS = 60;
        // A violation gets 60 tries of two frames, or 12 seconds, to go away before it counts.
        // During a run, nothing is checked.
        for (int i = 0; _game.Levels.CurrentLevelInstance is null && GameInvariants.FindViolation(_game) is { } violation; i++)
        {
            if (i == MAX_CHECKS)
                throw new BrokenRuleException("The menus work", violation);

            Step(2);
        }
    }

    /// <summary>The player comes back three days later, and the clock is right. Then everything has to be there.</summary>
    private void ComeToRest()
    {
        const int MAX_WAITS = 15;
        if (_game.Levels.CurrentLevelInstance is not null)
            WinRun();

        SpendEnergy();
        Step(FRAMES_PER_CHECK);
        // Has to come after the spending, or CheckEnergy would report the spent energy as lost.
        RememberBelongings();
        Restart(TimeSpan.FromDays(3), clockError: TimeSpan.Zero);
        // Prizes may take a while to be offered, so it looks up to 15 times and stops early when
        // none is pending.
        int waits = 0;
        do
        {
            Step(20);
            Settle();
        }
        while (++waits < MAX_WAITS && FindPendingPrize() is not null);

        CheckRules();
        CheckEnergy();
        if (FindPendingPrize() is { } challenge)
            throw new BrokenRuleException("Each challenge has its prize", $"That of {challenge} isn't offered.");

        // Players who have already had gifts of later days wait for a day or two.
        if (!_wasClockChanged && DailyOffers.FirstOrDefault(static offer => !IsAvailable(offer)) is { } missing)
            throw new BrokenRuleException("There is a gift each day", $"After three days, {missing} isn't there.");
    }
}
