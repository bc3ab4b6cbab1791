/*
 * Carries out what a player can do between two changes of the clock: earn, buy, claim, spend and
 * fight. Most of it goes through BusyPlayer and the game's own managers, and does nothing much
 * when no season or challenge is running. ClaimEverything and TakeDailyGifts also keep records,
 * _claimedPrizes and _lastGiftDay, from which the rules tell whether a prize or gift comes too
 * often or not at all.
 */
using Engine.Assets;
using Engine.Frames;
using Entities.Economy;
using Entities.Leaderboards;
using Entities.Level;
using Entities.Level.LevelStates;
using Entities.Level.Saving;
using Entities.Seasonality;
using Entities.Shop.FirstPurchase;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Regen;
using Tesk.Saving;
using Tesk.Seasonality.ModuleBundles.BattlePass;

namespace Players.Exploring;

/// <summary>What the player does.</summary>
public sealed partial class TimeWorld
{
    /// <summary>
    /// Local date of the last gifts, or null before the first.
    /// </summary>
    private string? _lastGiftDay;

    private static CurrencyPocketRegenInt Energy => (CurrencyPocketRegenInt)AGame.Require<ICurrencyManager>().GetCurrencyPocket(CurrencyGlobalData.Energy)!;

    private static LeaderboardDefinition Ranking => Assets.Load<LeaderboardDefinition>("leaderboards/season");

    private static void EarnPoints()
    {
        CurrentPass.Find()?.AddProgressPoints(400);
        BusyPlayer.Challenge?.IncrementMaxReachedLevel();
    }

    private static void BuyTrack() =>
        BusyPlayer.Buy(BusyPlayer.Pass?.Tracks.FirstOrDefault(static track => track.TrackDefinition is { UnlockedByDefault: false })?.TrackDefinition?.Offer);

    private static void SpendEnergy() =>
        AGame.Require<ICurrencyManager>().TrySpendCurrency(CurrencyGlobalData.Energy.GetCurrencyAmount(Energy.Value), DirtyFlag.OnEndOfFrame);

    private void ClaimEverything()
    {
        BusyPlayer.Pass?.TryClaimReward(BattlePassClaimMode.All, -1, track: null);
        // Without a challenge, the comparison with null is false and the loop doesn't run. With a
        // reached index of 3, it claims stages 0, 1 and 2, the same range that CheckPayment
        // expects.
        for (int stage = 0; stage < BusyPlayer.Challenge?.MaxReachedStageIndex; stage++)
            BusyPlayer.Challenge.TryClaimStarReward(stage);

        // Counted before claiming, so that the sum of claimed and unclaimed prizes in
        // CheckRankingPrizes stays the same.
        _claimedPrizes += Ranking.Data.UnclaimedRanks.Count;
        Ranking.TryClaimPrizes(metaData: null);
    }

    private void TakeDailyGifts()
    {
        string today = $"{Clock.LocalNow:yyyy-MM-dd}";
        // The rule is broken when both sides are equal: the gift is there although it was taken
        // today, or missing although it wasn't. It has to be checked before _lastGiftDay is set
        // and the gift is bought.
        if (!_wasClockChanged && !_hasTravelled && IsAvailable("free-gift") == (_lastGiftDay == today))
            throw new BrokenRuleException("There is a gift each day", $"On {today}, it is {(_lastGiftDay == today ? "still" : "not")} there.");

        _lastGiftDay = today;
        AGame.Require<FirstPurchaseOfferManager>().ClaimFirstAvailable();
        foreach (string offer in DailyOffers)
            BusyPlayer.Buy(offer);
    }

    private void WinRun()
    {
        var levels = _game.Levels;
        // A run that is already going is finished instead of a new one, which ComeToRest relies
        // on.
        if (levels.CurrentLevelInstance is null)
            levels.StartLevel(new WorldLevelContext(AGame.Require<WorldManager>().GetOrCreateStageInstance(2)));

        _game.StepUntil(() => levels.CurrentLevelInstance is { Player: not null }, "the run had loaded");
        var run = levels.CurrentLevelInstance!;
        while (!run.IsFinished)
            run.SetWaveResult(RunResultType.Win);

        LevelManager.ShowReward(levels.EndRun(run)).Forget(nameof(TimeWorld));
        levels.CloseLevel(showOverlay: false);
        Step(30);
    }

    private void StartChallenge()
    {
        // The run stays open for the events that follow. Until it ends, Settle closes no windows
        // and CheckInvariants checks nothing.
        if (_game.Levels.CanStartLevel && BusyPlayer.Challenge is { } challenge)
            _game.Play(challenge.GenerateLevelContext());
    }

    private void FightAtLentSpeed()
    {
        if (_game.Levels.CanStartLevel)
            _game.Play();

        Speed.UnlockTempSpeedup();
        if (!GameSession.IsBoardOpen)
            return;

        _game.Field.StateController._BuildState._BattleButton.Clicked.Dispatch();
        _game.StepUntil(() => _game.Phase == LevelStateType.Battle, "the battle began");
    }
}
