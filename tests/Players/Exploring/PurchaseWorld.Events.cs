/*
 * Maps the printed name of each event to what it does to a world, and tells which events would
 * change something at the moment. The actions drive the game through helpers such as Order, Pass
 * and Start, and leave flags behind that IsPossible and ComeToRest read. The times depend on each
 * other: payments are due after 100 seconds or two hours, and ComeToRest waits long enough for
 * both. An event that starts the game goes through Start, which forgets the failures and slow
 * responses of the game before it.
 */
using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;

namespace Players.Exploring;

public sealed partial class PurchaseWorld
{
    /// <summary>
    /// These names are constants because they are both keys in AllEvents and cases in IsPossible.
    /// If the two differed, the event would fall through to the default case and be offered at any
    /// time.
    /// </summary>
    private const string DAYS_PASS = "three days pass";
    private const string GAME_CHANGES = "the player continues with another game";
    private const string RUN_STARTS = "a run starts";
    private const string RUN_ENDS = "the player leaves the run";
    private const string DISK_FILLS = "the disk is full";
    private const string DISK_EMPTIES = "the disk has room again";

    /// <summary>Longer than the game waits for the store.</summary>
    private const int SLOW_SECONDS = 100;

    /// <summary>
    /// About eleven and a half days in seconds, more than the three days that DAYS_PASS adds once.
    /// Order still notes it as a slow response, so ComeToRest waits SLOW_SECONDS and then requires
    /// that the shop is free again.
    /// </summary>
    private const int FOREVER = 1_000_000;

    /// <summary>
    /// Has to stay above NotReported, which copies it: static fields are initialised from top to
    /// bottom, so further down it would not be set yet.
    /// </summary>
    private static readonly LocalStoreResponse Paid = new(LocalStoreDecision.Buy);
    /// <summary>
    /// Two hours is less than the three by which "hours pass" and ComeToRest advance the clock, so
    /// either of them makes the payment due.
    /// </summary>
    private static readonly LocalStoreResponse PaidHoursLater = new(LocalStoreDecision.Defer, PaidAfter: TimeSpan.FromHours(2));

    /// <summary>The store has sold the product, but only says so when the game starts again.</summary>
    private static readonly LocalStoreResponse NotReported = Paid with { Times = 0 };

    /// <summary>
    /// The actions get the world as an argument and keep nothing themselves, so one table serves
    /// worlds on several threads. The keys are what Explorer prints and replays, joined by a comma
    /// and a space, so a name must not contain a comma.
    /// </summary>
    private static readonly Dictionary<string, Action<PurchaseWorld>> AllEvents = new()
    {
        ["gems are bought"] = static world => world.Order("gems-80", Paid),
        ["gems are bought and reported twice"] = static world => world.Order("gems-80", Paid with { Times = 2 }),
        ["gems are bought but not reported"] = static world => world.Order("gems-80", NotReported),
        ["gems are ordered and paid a minute later"] = static world => world.Order("gems-80", Paid with { AfterSeconds = SLOW_SECONDS }),
        ["gems are ordered and paid hours later"] = static world => world.Order("gems-80", PaidHoursLater),
        ["gems are ordered but not paid"] = static world => world.Order("gems-80", new LocalStoreResponse(LocalStoreDecision.Fail)),
        ["gems are ordered but the store never responds"] = static world => world.Order("gems-80", Paid with { AfterSeconds = FOREVER }),
        ["a pack is bought"] = static world => world.Order("pack-launch", Paid),
        ["a pack is bought but not reported"] = static world => world.Order("pack-launch", NotReported),
        ["a pack is ordered and paid hours later"] = static world => world.Order("pack-launch", PaidHoursLater),
        ["the first offer is bought"] = static world => world.Order("first-purchase", Paid),
        ["adverts are removed"] = static world => world.Order(NO_ADVERTS, Paid),
        ["the removal of adverts is bought but not reported"] = static world => world.Order(NO_ADVERTS, NotReported),
        ["two products are ordered in the same frame"] = static world =>
        {
            // No frame passes between this and the purchase in Order, whose StepFrames is the
            // first to process both.
            BusyPlayer.Buy("pack-launch");
            world.Order("gems-80", Paid);
        },

        ["gems arrive from another device"] = static world => world.ReceiveFromOtherDevice("gems-80"),
        ["a pack arrives from another device"] = static world => world.ReceiveFromOtherDevice("pack-launch"),
        ["the removal of adverts arrives from another device"] = static world => world.ReceiveFromOtherDevice(NO_ADVERTS),
        ["purchases are restored"] = static world =>
        {
            // ComeToRest later requires that restoring has ended, so it must not hang in any order
            // of events.
            AGame.Require<IPurchasingManager>().RestoreTransactions();
            world._game.StepFrames();
        },

        ["tokens are bought with gems"] = static world => world.Press("tokens-3"),
        ["parts are bought with gems"] = static world => world.Press("deal-parts"),
        ["tokens and coins are bought in the same frame"] = static world => world.Press("tokens-3", "coins-500"),

        ["seconds pass"] = static world => world.Pass(seconds: 3),
        ["a minute passes"] = static world => world.Pass(seconds: 65),
        ["hours pass"] = static world => world.Pass(seconds: 3, TimeSpan.FromHours(3)),
        [DAYS_PASS] = static world =>
        {
            // The clock jumps while the game stands still, and then three seconds of frames let
            // the game notice it.
            world.Pass(seconds: 3, TimeSpan.FromDays(3));
            // Start doesn't reset this, so the event happens at most once in a sequence, even if
            // the game is started again.
            world._haveDaysPassed = true;
        },
        [RUN_STARTS] = static world => world._game.Play(),
        [RUN_ENDS] = static world => world.LeaveRun(),

        ["the game is closed and started"] = static world => world.Start(world._game.Restart),
        ["the game reboots"] = static world => world.Start(world.Reboot),
        ["the power fails"] = static world => world.Start(world._game.Kill),
        ["the power fails while the store sells gems"] = static world => world.Start(() => world.KillDuringSale("gems-80")),
        ["the power fails while the store sells a pack"] = static world => world.Start(() => world.KillDuringSale("pack-launch")),
        ["the power fails while a payment arrives"] = static world => world.Start(() =>
        {
            // Makes a payment that is due after two hours ready without playing a frame.
            // KillDuringSale then steps frame by frame and catches the moment when the store's
            // file changes.
            world._game.WallClock.Advance(TimeSpan.FromHours(3));
            world.KillDuringSale();
        }),
        [GAME_CHANGES] = static world => world.Start(world.ChangeGame),
        [DISK_FILLS] = static world => world._game.IsDiskFull = true,
        [DISK_EMPTIES] = static world => world._game.IsDiskFull = false,

        [COUNTERS_FAIL] = static world => world.Break(COUNTERS_FAIL, BreakCounters),
        [TOWERS_FAIL] = static world => world.Break(TOWERS_FAIL, BreakTowers),
        [SHOP_FAILS] = static world => world.Break(SHOP_FAILS, BreakShop),
        [WINDOWS_FAIL] = static world => world.Break(WINDOWS_FAIL, BreakWindows),
        [PARTS_FAIL] = static world => world.Break(PARTS_FAIL, BreakParts),
    };

    /// <summary>Leaves out what would change nothing.</summary>
    private bool IsPossible(string name) => name switch
    {
        DAYS_PASS => !_haveDaysPassed,
        GAME_CHANGES => !_hasChangedGame,
        RUN_STARTS => !_game.Levels.IsLevelPlaying && !_game.IsDiskFull,
        RUN_ENDS => _game.Levels.IsLevelPlaying,
        DISK_FILLS => !_game.IsDiskFull,
        DISK_EMPTIES => _game.IsDiskFull,
        _ => !_failures.Contains(name),
    };
}
