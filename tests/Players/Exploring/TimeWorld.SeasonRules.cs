/*
 * Checks seasons and challenges against their own calendar, their payments and what the player had
 * in them before. CheckSeasons is the way in: it checks each season alone, then looks for seasons
 * that have vanished, and at last compares them with each other. CheckPoints fills _playedSeasons
 * on the way, and later calls, CheckRunning and HasEnded read it, so skipping a check also loses
 * what it would have recorded. Moments within Tolerance of a border are left out, since the game
 * may not have switched yet.
 */
using Engine.Frames;
using Entities.Seasonality.ModuleBundles.Challenges;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality;
using Tesk.Seasonality.ModuleBundles.BattlePass;
using Tesk.Seasonality.Modules;
using Tesk.Seasonality.Season;

namespace Players.Exploring;

/// <summary>What players can rely on in seasons and challenges.</summary>
public sealed partial class TimeWorld
{
    /// <summary>Timers use whole seconds, and are only checked every few frames.</summary>
    private static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Seasons with points by their id, as they were at the last check. Entries stay when the game
    /// no longer lists the season, which is how a vanished one is noticed.
    /// </summary>
    private readonly Dictionary<string, PlayedSeason> _playedSeasons = [];
    /// <summary>
    /// Only grows, so a season that ends a second time still counts once.
    /// </summary>
    private readonly HashSet<string> _seasonsWithPrize = [];
    private int _claimedPrizes;

    /// <summary>
    /// A season with a pass is measured by its points, even if they are 0. The reached stage counts
    /// for seasons without a pass.
    /// </summary>
    private static int GetPoints(SeasonInstance season) =>
        season.GetModules<BattlePassSeasonModule>().FirstOrDefault()?.CumulativeProgressPoints
        ?? season.GetModules<ChallengeLevelModule>().FirstOrDefault()?.MaxReachedStageIndex ?? 0;

    /// <summary>
    /// Finds a challenge in overtime that the player has taken part in, whose ranking is available
    /// and whose reward isn't claimed yet. It returns null if there is none.
    /// </summary>
    private static string? FindPendingPrize() => AGame.Require<SeasonalityManager>()
        .GetSeasons(static season => season.CurrentState == SeasonState.Overtime && season.TryGetModule<ChallengeLevelModule>(out var challenge)
            && challenge is { SaveData.HasClaimedLeaderboardReward: false, IsRankingUnavailable: false }
            && (challenge.SaveData.SeenInProgress || challenge.MaxReachedStageIndex > 0))
        .FirstOrDefault()?.ID?.ToString();

    private static bool IsClose(DateTime time) => (time - Clock.UtcNow).Duration() < Tolerance;

    private static void CheckCalendar(SeasonInstance season)
    {
        season.ResolveTotalTimeFrame(out var start, out var end);
        // Near any of the four borders, the state and its timer may be a few frames late, so
        // neither is judged.
        if (new[] { start, season.StartDate, season.EndDate, end }.Any(IsClose))
            return;

        var now = Clock.UtcNow;
        // The first border that is still ahead decides. With borders on days 1, 3, 10 and 12, day
        // 2 is Announced with one day to go, day 11 is Overtime with one day to go, and day 13 is
        // Ended.
        var (state, next) = now < start ? (SeasonState.Upcoming, start)
            : now < season.StartDate ? (SeasonState.Announced, season.StartDate)
            : now < season.EndDate ? (SeasonState.InProgress, season.EndDate)
            : now < end ? (SeasonState.Overtime, end)
            : (SeasonState.Ended, now);
        if (season.CurrentState != state)
            throw new BrokenRuleException("Seasons follow the calendar", $"{season.ID} is {season.CurrentState} instead of {state}.");

        // A missing timer counts as zero, which doesn't match a border that is further away than
        // the tolerance. An ended season has no next border to count down to.
        if (state != SeasonState.Ended)
            CheckCountdown($"{season.ID}", season.TimerListener?.GetRemainingTimeSpan() ?? TimeSpan.Zero, next - now);
    }

    private static void CheckModules(SeasonInstance season)
    {
        // A season that isn't initialized has no modules to judge.
        foreach (var module in season.Initialized ? season.GetModules<TimedSeasonModule>() : [])
        {
            module.ResolveTimeFrame(season, out var start, out var end);
            // The start belongs to the time frame and the end doesn't.
            if (!IsClose(start) && !IsClose(end) && module.IsActive != (start <= Clock.UtcNow && Clock.UtcNow < end))
            {
                throw new BrokenRuleException(
                    "Sales and double points of a season follow the calendar",
                    $"At {Clock.UtcNow:g}, {module.UniqueID} of {season.ID} is {(module.IsActive ? "on" : "off")}. It lasts from {start:g} to {end:g}.");
            }
        }
    }

    private static void CheckPayment(SeasonInstance season)
    {
        // A pass may still owe rewards in overtime and has to have paid once it has ended. One
        // without points owes nothing.
        if (season.CurrentState == SeasonState.Ended && season.GetModules<BattlePassSeasonModule>().Any(
            static pass => pass.CumulativeProgressPoints > 0 && (pass.HasUnclaimedRewards || pass.IsBonusBankClaimable())))
            throw new BrokenRuleException("A season that has ended has paid everything", $"{season.ID} still owes rewards.");

        // Chests are due earlier than the rewards of a pass, as soon as overtime begins. A reached
        // index of 3 means that stages 0, 1 and 2 must be claimed.
        if (season.CurrentState is SeasonState.Overtime or SeasonState.Ended && season.GetModules<ChallengeLevelModule>().Any(
            static challenge => Enumerable.Range(0, challenge.MaxReachedStageIndex).Any(stage => !challenge.SaveData.IsStarRewardClaimed(stage))))
            throw new BrokenRuleException("A season that has ended has paid everything", $"{season.ID} still owes a chest.");
    }

    /// <summary>Whether a season is over by its own calendar, so that its belongings may be gone.</summary>
    private bool HasEnded(string name) =>
        _playedSeasons.FirstOrDefault(season => name.StartsWith($"{Inventory.SEASON}{season.Key}.", StringComparison.Ordinal)).Value is { } season
        && season.TotalEnd < Clock.UtcNow;

    private void CheckSeasons()
    {
        // Copied into an array because the list is gone through several times below.
        var seasons = AGame.Require<SeasonalityManager>().GetSeasons(static _ => true).ToArray();
        foreach (var season in seasons)
        {
            CheckCalendar(season);
            CheckModules(season);
            CheckPayment(season);
            CheckPoints(season);
        }

        var missing = _playedSeasons.ExceptBy(seasons.Select(static season => $"{season.ID}"), static played => played.Key);
        // A season may vanish once its total end has passed. If none is missing too early,
        // FirstOrDefault gives an empty pair whose Key is null, and the pattern doesn't match.
        if (missing.FirstOrDefault(static played => played.Value.TotalEnd > Clock.UtcNow).Key is { } id)
            throw new BrokenRuleException("Seasons keep their points", $"{id} is gone.");

        // Seasons from before the update may overlap with those after it.
        if (_wereSeasonsChanged)
            return;

        CheckRankingPrizes(seasons);
        CheckRunning<BattlePassSeasonModule>(seasons);
        CheckRunning<ChallengeLevelModule>(seasons);
    }

    private void CheckPoints(SeasonInstance season)
    {
        int points = GetPoints(season);
        // For a season that isn't recorded yet, the comparison with null is false. After 400
        // points, 400 or 800 pass and 0 throws.
        if (points < _playedSeasons.GetValueOrDefault($"{season.ID}")?.Points)
            throw new BrokenRuleException("Seasons keep their points", $"{season.ID} has {points}.");

        // Seasons without points aren't recorded, so they may vanish at any time.
        if (points == 0)
            return;

        season.ResolveTotalTimeFrame(out _, out var end);
        _playedSeasons[$"{season.ID}"] = new PlayedSeason(points, season.StartDate, season.EndDate, end, season.HasModule<BattlePassSeasonModule>());
    }

    /// <summary>Each season has its prize once, even if a wrong clock ends it twice.</summary>
    private void CheckRankingPrizes(IEnumerable<SeasonInstance> seasons)
    {
        foreach (var season in seasons.Where(static season => season.CurrentState is SeasonState.Overtime or SeasonState.Ended))
        {
            if (season.GetModules<BattlePassSeasonModule>().Any(static pass => pass.EarnedPoints > 0)
                && Ranking.LeaderboardProvider.GetPlayerVersionScore(Ranking.PlayerId, $"{season.ID}") is { IsCompleted: true, Result.Rank: var rank }
                && Ranking.GetPrize(rank) is not null)
                _seasonsWithPrize.Add($"{season.ID}");
        }

        // A season that ends gives 0 claimed + 1 unclaimed, and after claiming 1 + 0, both for one
        // season. If the clock goes back and the season ends again with a second prize, the count
        // is 2 for one season and throws.
        int count = _claimedPrizes + Ranking.Data.UnclaimedRanks.Count;
        if (count != _seasonsWithPrize.Count)
            throw new BrokenRuleException("Each season has its prize once", $"There were {count} for {string.Join(" and ", _seasonsWithPrize)}.");
    }

    /// <summary>There is always one season of each kind. Once the clock is right again, it is the one that the player has points in.</summary>
    private void CheckRunning<T>(SeasonInstance[] seasons) where T : class
    {
        var all = seasons.Where(static season => season.HasModule<T>()).ToArray();
        // Where one season hands over to the next, there may be none or two for a moment.
        if (all.Any(static season => IsClose(season.StartDate) || IsClose(season.EndDate)))
            return;

        string[] running = [.. all.Where(static season => season.CurrentState == SeasonState.InProgress).Select(static season => $"{season.ID}")];
        // Two at once are never allowed. None is accepted once the clock has been changed, even if
        // it is right again.
        if (running.Length > 1 || (running.Length == 0 && !_wasClockChanged))
            throw new BrokenRuleException("There is always one season and one challenge", $"Running: {string.Join(" and ", running)}.");

        if (_clockError != TimeSpan.Zero)
            return;

        var now = Clock.UtcNow;
        bool isPass = typeof(T) == typeof(BattlePassSeasonModule);
        // Both kinds share _playedSeasons, so IsPass picks those of this kind.
        var played = _playedSeasons.Where(season => season.Value.IsPass == isPass && season.Value.Start < now && now < season.Value.End).ToArray();
        // The pattern matches exactly one season. If several played ones cover this moment, it
        // isn't clear which should be on, and nothing is checked.
        if (played is [var (id, _)] && !running.Contains(id))
            throw new BrokenRuleException("Players return to their season once the clock is right", $"{id} isn't on, but {string.Join(" and ", running)}.");
    }

    /// <param name="TotalEnd">Including the parts that continue after the end.</param>
    private sealed record PlayedSeason(int Points, DateTime Start, DateTime End, DateTime TotalEnd, bool IsPass);
}
