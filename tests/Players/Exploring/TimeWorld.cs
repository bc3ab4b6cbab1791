/*
 * Runs the whole game as a world to explore, in which named events change time or let the player
 * act. Each instance starts from the same saved beginning, which PrepareStart plays once. Play
 * remembers what the player has, runs one event from ClockEvents or PlayerActions, closes windows
 * through Settle and checks the rules, so a broken rule surfaces right after the event that broke
 * it. State sums up the situation as text that leaves out small differences in time. Frames should
 * go through Step, which keeps the count that the rule for lent speed needs.
 */
using System.Globalization;
using Engine.Frames;
using Entities.Seasonality.ModuleBundles.Challenges;
using Entities.Shop;
using Entities.Shop.FirstPurchase;
using Entities.Speedup;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.Saving;
using Tesk.Seasonality;
using Tesk.Seasonality.ModuleBundles.BattlePass;
using Tesk.Timer;
using Tesk.View.Windows;
using Testing;

namespace Players.Exploring;

/// <summary>
/// The whole game, for all that ends at a time: seasons, rankings, sales, daily gifts, energy and lent speed. Time passes while it is open,
/// asleep or closed, the clock is wrong and corrected, and the player travels.
/// </summary>
public sealed partial class TimeWorld : IExploredWorld
{
    /// <summary>
    /// Not in either table of events: Play compares the name and calls ComeToRest.
    /// </summary>
    public const string ENDING = "the clock is right and three days pass";

    /// <summary>Long enough for the timers, which are only checked every few frames.</summary>
    private const int FRAMES_PER_CHECK = 12;

    /// <summary>Events that are a few seconds apart make no difference for what follows.</summary>
    private static readonly TimeSpan StatePrecision = TimeSpan.FromMinutes(10);

    /// <summary>
    /// Prepared when the first world is created and then shared by all of them, as playing the
    /// beginning takes a whole session.
    /// </summary>
    private static readonly Lazy<(DateTimeOffset Time, Dictionary<string, byte[]> Files)> Start = new(PrepareStart);

    /// <summary>
    /// Energy is checked after each of these, so an event that spends some belongs in
    /// PlayerActions. Setting the clock back or ahead adds to the present error: two times an hour
    /// back makes two hours. Correcting it, or starting with a given clock, replaces the error
    /// instead.
    /// </summary>
    private static readonly Dictionary<string, Action<TimeWorld>> ClockEvents = new()
    {
        ["the season ends"] = static world => world.PassSeason<BattlePassSeasonModule>(),
        ["the challenge ends"] = static world => world.PassSeason<ChallengeLevelModule>(),
        ["midnight comes"] = static world => world.Pass(TimeSpan.FromDays(1) - Clock.LocalNow.TimeOfDay + TimeSpan.FromSeconds(1), steps: 4),
        ["an hour passes"] = static world => world.Pass(TimeSpan.FromHours(1), steps: 4),
        ["a day passes"] = static world => world.Pass(TimeSpan.FromDays(1), steps: 6),
        ["a month passes"] = static world => world.Pass(TimeSpan.FromDays(31), steps: 31),
        ["the computer sleeps for a day"] = static world => world.Sleep(TimeSpan.FromDays(1)),
        ["the computer sleeps for a month"] = static world => world.Sleep(TimeSpan.FromDays(31)),
        ["the game is closed for an hour"] = static world => world.Restart(TimeSpan.FromHours(1)),
        ["the game is closed for a day"] = static world => world.Restart(TimeSpan.FromDays(1)),
        ["the game is closed for a month"] = static world => world.Restart(TimeSpan.FromDays(31)),
        ["the game is closed for a year"] = static world => world.Restart(TimeSpan.FromDays(365)),
        ["the power fails"] = static world => world.CutPower(),

        ["the clock is set an hour back"] = static world => world.SetClock(world._clockError - TimeSpan.FromHours(1)),
        ["the clock is set an hour ahead"] = static world => world.SetClock(world._clockError + TimeSpan.FromHours(1)),
        ["the clock is set a day back"] = static world => world.SetClock(world._clockError - TimeSpan.FromDays(1)),
        ["the clock is set a day ahead"] = static world => world.SetClock(world._clockError + TimeSpan.FromDays(1)),
        ["the clock is set 40 days back"] = static world => world.SetClock(world._clockError - TimeSpan.FromDays(40)),
        ["the clock is set 40 days ahead"] = static world => world.SetClock(world._clockError + TimeSpan.FromDays(40)),
        ["the clock is corrected"] = static world => world.SetClock(TimeSpan.Zero),
        ["the game starts with a clock 20 days behind"] = static world => world.RestartWithClock(TimeSpan.FromDays(-20)),
        ["the game starts with a clock 20 days ahead"] = static world => world.RestartWithClock(TimeSpan.FromDays(20)),
        ["the game starts with a clock a year behind"] = static world => world.RestartWithClock(TimeSpan.FromDays(-400)),
        ["the game starts with a clock a year ahead"] = static world => world.RestartWithClock(TimeSpan.FromDays(400)),
        ["the game starts with the right clock"] = static world => world.RestartWithClock(TimeSpan.Zero),
        ["the clock is a year behind and then right"] = static world => world.RestartWithClock(TimeSpan.FromDays(-400), TimeSpan.Zero),
        ["the clock is a year ahead and then right"] = static world => world.RestartWithClock(TimeSpan.FromDays(400), TimeSpan.Zero),

        ["daylight saving begins"] = static world => world.ChangeTimeZone(TimeSpan.FromHours(1)),
        ["daylight saving ends"] = static world => world.ChangeTimeZone(TimeSpan.FromHours(-1)),
        ["the player flies west"] = static world => world.Travel(TimeSpan.FromHours(-11)),
        ["the player flies east"] = static world => world.Travel(TimeSpan.FromHours(8)),

        ["an update shortens the seasons"] = static world => world.Update(SeasonSchedule.Shorten),
        ["an update ends the seasons"] = static world => world.Update(SeasonSchedule.Clear),
        ["an update brings the seasons back"] = static world => world.Update(null),
    };

    /// <summary>
    /// After these, CheckEnergy is skipped, because the player may have spent energy.
    /// </summary>
    private static readonly Dictionary<string, Action<TimeWorld>> PlayerActions = new()
    {
        ["the player earns season points"] = static _ => EarnPoints(),
        ["the player buys the captain's track"] = static _ => BuyTrack(),
        ["the player claims everything"] = static world => world.ClaimEverything(),
        ["the player takes the daily gifts"] = static world => world.TakeDailyGifts(),
        ["the player spends all energy"] = static _ => SpendEnergy(),
        ["the player wins a run"] = static world => world.WinRun(),
        ["the player starts a challenge"] = static world => world.StartChallenge(),
        ["the player fights at lent speed"] = static world => world.FightAtLentSpeed(),
    };

    private readonly ContentChange _content;
    private readonly Bookkeeper _bookkeeper;
    private readonly GameSession _game;

    /// <summary>
    /// The bookkeeper and the changed content have to exist before the game, which loads with them
    /// in place. The CheckRules at the end also records the points that the beginning already has,
    /// so a loss in the very first event is noticed.
    /// </summary>
    public TimeWorld()
    {
        var (time, files) = Start.Value;
        _bookkeeper = new Bookkeeper { IsExpired = HasEnded };
        _content = new ContentChange(() => _seasonChange?.Invoke());
        _game = new GameSession(startTime: time, files: files);
        WaitUntilLoaded();
        Settle();
        CheckRules();
    }

    public IEnumerable<string> Events => [.. ClockEvents.Keys, .. PlayerActions.Keys];

    public IEnumerable<string> Endings => [ENDING];

    /// <summary>
    /// Flags such as _wasClockChanged are included because they decide which rules apply later: two
    /// worlds that look alike but differ in them aren't the same. Active timers are listed by the
    /// moment they end rather than by the time left, and sorted, so that their order in the manager
    /// makes no difference.
    /// </summary>
    public string State
    {
        get
        {
            var timers = AGame.Require<ITimerManager>();
            var seasons = AGame.Require<SeasonalityManager>().GetSeasons(static _ => true);
            return string.Join('\n', [
                $"{Round(Clock.UtcNow)} {Round(Clock.LocalNow)} {_clockError} {_wasClockChanged} {_hasTravelled} {_wereSeasonsChanged} {_seasonChange?.Method.Name}",
                $"{_game.Phase} {Energy.Value} {Speed.CurrentSpeedupType.UniqueID} {Speed.TempSpeedupRemaining.TotalMinutes:0} {_lastGiftDay}",
                .. Inventory.Read().Select(static item => $"{item.Key} {item.Value}"),
                .. seasons.Select(static season => $"{season.ID} {season.CurrentState} {season.EndDate}"),
                .. timers.GetAllExpiredTimerIDs(),
                .. timers.GetAllActiveTimerIDs().ToArray()
                    .Select(id => $"{id} {(timers.GetRemainingTimeSpan(id, out var remaining) ? Round(Clock.UtcNow + remaining) : 0)}")
                    .Order(StringComparer.Ordinal),
            ]);
        }
    }

    private static SpeedupManager Speed => AGame.Require<SpeedupManager>();

    public void Play(string name)
    {
        // Comes before the event, since the checks compare with these values. ComeToRest stores
        // them again after it has spent the energy.
        RememberBelongings();
        if (name == ENDING)
        {
            // Does its own settling and checking, with the clock right at the end.
            ComeToRest();
            return;
        }

        // If the name isn't a player action, action is null and ClockEvents is asked, which throws
        // for an unknown name.
        bool isAction = PlayerActions.TryGetValue(name, out var action);
        (action ?? ClockEvents[name])(this);
        // Windows are closed before the checks, as the rules for the menus are meant for a game at
        // rest.
        Settle();
        CheckRules();
        if (!isAction)
            CheckEnergy();
    }

    public void Dispose()
    {
        // The game goes first, while the bookkeeper and the changed content that it was started
        // with still exist.
        _game.Dispose();
        _bookkeeper.Dispose();
        _content.Dispose();
    }

    /// <summary>A player who has played for two days: with a season, a challenge and the first of the daily chests that come with a purchase.</summary>
    private static (DateTimeOffset Time, Dictionary<string, byte[]> Files) PrepareStart()
    {
        // Begins on a fixed day so that the same seasons are running each time. Two days later,
        // the world starts on March 29.
        using var game = new GameSession(startTime: new DateTimeOffset(2030, 3, 27, 7, 20, 0, TimeSpan.Zero));
        ExperiencedPlayer.SetProgress(completedStage: 8, currentStage: 8);
        foreach (var (_, currency) in Inventory.Currencies)
            AGame.Require<ICurrencyManager>().AddCurrency(currency, 20000, DirtyFlag.OnEndOfFrame);

        // Gives the changes marked for the end of the frame time to be handled before the game
        // closes.
        game.StepFrames(60);
        game.Loop.Dispose();
        game.WallClock.Advance(TimeSpan.FromDays(2));
        game.Restart();
        game.StepUntil(static () => AGame.IsLoaded, "the game had loaded");
        EarnPoints();
        // Set by hand, as the player doesn't open the challenge here. FindPendingPrize counts a
        // challenge as played once this is set.
        BusyPlayer.Challenge!.SaveData.SeenInProgress = true;
        BusyPlayer.Buy("first-purchase");
        game.StepUntilOpen<TrialPurchaseWindowController>()._GetButton.Click();
        game.StepUntil(static () => AGame.Require<FirstPurchaseOfferManager>().CanClaim, "the purchase was granted");
        game.StepFrames(60);
        // The loop is closed before the files are read, so they are those of a closed game, and
        // each world loads them like a normal start.
        game.Loop.Dispose();
        return (game.WallClock.GetUtcNow(), game.ReadFiles());
    }

    /// <summary>
    /// Cuts off rather than rounds: 12:02 and 12:07 share a slot, and 12:12 is in the next. Moments
    /// on both sides of a border differ even if they are seconds apart.
    /// </summary>
    private static long Round(DateTime time) => time.Ticks / StatePrecision.Ticks;

    private static long Round(TimeSpan time) => time.Ticks / StatePrecision.Ticks;

    private void WaitUntilLoaded()
    {
        // It asks whether to continue an unfinished run.
        _game.StepUntil(
            static () =>
            {
                // Answered inside the condition, because the question can come up before loading
                // is done, and waiting for IsLoaded alone could then take forever.
                GameSession.FindOpen<ConfirmationWindow>()?._Right._Button.Clicked.Dispatch();
                return AGame.IsLoaded;
            },
            "the game had loaded");
        // These frames bypass Step, so they don't add to _steppedSeconds and the bookkeeper
        // doesn't check after them.
        _game.StepFrames(2);
    }

    /// <summary>
    /// With the default of .1 seconds, 60 frames are six seconds of play. Pass uses .02, so its 12
    /// frames take about a quarter of a second beside the time that it adds to the clock. The
    /// bookkeeper checks after each frame rather than once at the end.
    /// </summary>
    private void Step(int frames, double seconds = .1)
    {
        for (; frames > 0; frames--)
        {
            _game.StepFrames(1, seconds);
            _steppedSeconds += seconds;
            _bookkeeper.CheckWritten();
        }
    }

    /// <summary>Closes the windows that have opened.</summary>
    private void Settle()
    {
        const int MAX_WINDOWS = 12;
        Step(FRAMES_PER_CHECK);
        // Closing one window can open another, so it goes on until none is left, a run has begun
        // or 12 tries are used up. Windows that remain after that don't throw here.
        for (int i = 0; i < MAX_WINDOWS && _game.Levels.CurrentLevelInstance is null && AGame.Require<WindowManager>() is { HasWindows: true } windows; i++)
        {
            // Questions are answered with the right button instead of being closed, the same
            // answer that WaitUntilLoaded gives.
            if (GameSession.FindOpen<ConfirmationWindow>() is { } question)
                question._Right._Button.Clicked.Dispatch();
            else
                windows.WindowDetailInFocus?.WindowController?.CloseWindow();

            Step(FRAMES_PER_CHECK / 2);
        }
    }
}
