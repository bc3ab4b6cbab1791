using System.Globalization;
using System.Reflection;
using Testing;

namespace Players.Devices;

/// <param name="Rule">What players can rely on, and what has failed here.</param>
/// <param name="Steps">Everything since all computers had the same game.</param>
public sealed record DeviceFinding(string Rule, string Details, IReadOnlyList<string> Steps);

/// <summary>
/// A player with several computers, each with a whole game in a process of its own, and an account in a folder that is synced between
/// them. After each step, it checks that nothing is lost, mixed up or asked without a reason.
/// </summary>
public sealed partial class DeviceTrial : IDisposable
{
    private const string WON_IS_KEPT = "Nothing is lost without a question";
    private const string GAMES_ARE_COMPLETE = "No game is a mixture of two";
    private const string QUESTIONS_HAVE_A_REASON = "No question if one game has everything, or if the player has already decided";
    private const string ANSWERS_COUNT = "An answer settles the question";
    private const string GREEN_IS_BETTER = "The green button is the better game";
    private const string GREEN_IS_STABLE = "The green button doesn't change to a game in which nothing has happened";
    private const string PAID_IS_KEPT = "What was paid for is there, whichever game the player keeps";
    private const string PAID_COUNTS_ONCE = "Each purchase counts once";
    private const string CHOICE_COUNTS = "The player gets the game that they have chosen";
    private const string GAME_GOES_ON = "The game never gets stuck";
    private const string ALL_AGREE = "In the end, all computers have the same game";

    private static readonly DriveKind[] DriveKinds =
    [
        new("All computers use the same folder.", TimeSpan.Zero, KeepsConflicts: false),
        new("The folder is on a cloud drive that takes minutes.", TimeSpan.FromMinutes(10), KeepsConflicts: true),
        new("The folder is on a cloud drive that takes hours.", TimeSpan.FromHours(9), KeepsConflicts: true),
        new("The folder is copied every few hours, and only the last version is kept.", TimeSpan.FromHours(9), KeepsConflicts: false),
    ];

    private readonly string _folder = Path.Combine(HeadlessGame.TempFolder, $"zorvane-devices-{Guid.NewGuid():N}");
    private readonly DeedBook _book = new();
    private readonly List<PlayersComputer> _computers = [];
    private readonly List<string> _steps = [];
    private readonly List<DeviceFinding> _findings = [];
    private readonly HashSet<string> _givenUp = [];
    private readonly ComputerProcess _visitor;
    private readonly CloudDrive _drive;
    private readonly Random _random;
    private DateTime _now = new(2030, 1, 14, 7, 0, 0, DateTimeKind.Utc);

    /// <param name="program">See <see cref="ComputerProcess"/>.</param>
    public DeviceTrial(Assembly program, int seed)
    {
        _random = new Random(seed);
        var kind = DriveKinds[seed % DriveKinds.Length];
        _drive = new CloudDrive(kind, _random);
        _steps.Add(kind.Description);
        string[] names = seed % 3 == 0 ? ["desktop", "laptop"] : ["desktop", "laptop", "office"];
        foreach (string name in names)
        {
            // Most clocks are right.
            var clockError = TimeSpan.FromMinutes(_random.Next(4) == 0 ? _random.Next(-90, 90) : 0);
            var process = new ComputerProcess(program, name, Path.Combine(_folder, name), clockError);
            _computers.Add(new PlayersComputer(process, _drive.Add(name, process.DriveFolder)));
        }

        _visitor = new ComputerProcess(program, "visitor", Path.Combine(_folder, "visitor"), TimeSpan.Zero);
    }

    /// <summary>The first of each kind.</summary>
    public IReadOnlyList<DeviceFinding> Findings => _findings;

    /// <summary>How often the player was asked which game to continue.</summary>
    public int QuestionCount { get; private set; }

    public int StepCount { get; private set; }

    public void Dispose()
    {
        _computers.ForEach(static computer => computer.Dispose());
        _visitor.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Does something at a computer, while the games on the others run on.</summary>
    private GameReport Do(PlayersComputer computer, string action, string text, string detail = "", string mark = "", PlayedGame? chosen = null)
    {
        var before = computer.Report;
        var report = Run(computer, action, detail, mark);
        if (text.Length > 0)
            AddStep(computer, (mark.Length > 0 && chosen is null ? $"{text} ({mark})" : text) + (report.Obstacle is null ? "" : $": {report.Obstacle}"));

        if (report.IsStuck)
            AddFinding(GAME_GOES_ON, $"{computer.Name}: {report.Obstacle}");

        if (before is not null && chosen is null && mark.Length > 0)
            _book.RecordDeed(mark, text, isWin: action != "press upgrade", before, report);

        if (before is not null && action == "buy")
            computer.Purchases.UnionWith(_book.RecordPurchase(detail, before, report));

        Check(computer, report, chosen);
        foreach (var other in _computers.Where(other => other != computer && other is { State: not GameState.Off, IsMinimised: false }))
            Check(other, Run(other, "wait", report.Seconds.ToString(CultureInfo.InvariantCulture), ""), chosen: null);

        _now = _now.AddSeconds(report.Seconds);
        _drive.Sync(_now);
        return report;
    }

    private GameReport Run(PlayersComputer computer, string action, string detail, string mark)
    {
        StepCount++;
        var report = computer.Process.Do(action, detail, _now, mark);
        _book.RecordChanges(report);
        return report;
    }

    private void AddStep(PlayersComputer? computer, string text) =>
        _steps.Add($"{_now.ToString("ddd HH:mm", CultureInfo.InvariantCulture)}  {computer?.Name,-8} {text}");

    private void AddFinding(string rule, string details)
    {
        if (!_findings.Exists(finding => finding.Rule == rule))
            _findings.Add(new DeviceFinding(rule, details, [.. _steps]));
    }

    /// <param name="chosen">The game that the player has decided to continue with, or null if there was no question.</param>
    private void Check(PlayersComputer computer, GameReport report, PlayedGame? chosen)
    {
        if (computer.State == GameState.Off || report.TowerLevels == 0)
            return;

        var before = computer.Game;
        var game = _book.Read(report);
        bool wasAsking = computer.Report?.IsAsking == true;
        (computer.Report, computer.Game) = (report, game);
        if (_book.FindMixture(report) is { } mixture)
            AddFinding(GAMES_ARE_COMPLETE, $"{computer.Name}: {mixture}");

        string[] lost = [.. before.Deeds.Except(game.Deeds).Except(game.Rejected).Except(_givenUp)];
        if (lost.Length > 0 && chosen is null)
            AddFinding(WON_IS_KEPT, $"{computer.Name}: gone without a question: {_book.Describe(lost)}");

        if (chosen is not null && !chosen.Deeds.IsSubsetOf(game.Deeds))
            AddFinding(CHOICE_COUNTS, $"{computer.Name}: missing in the chosen game: {_book.Describe(chosen.Deeds.Except(game.Deeds))}");

        computer.Purchases.UnionWith(chosen?.Purchases ?? []);
        if (report.IsAsking && (!wasAsking || chosen is not null))
            CheckQuestion(computer, game, isRepeated: chosen is not null);
    }

    /// <summary>Call it when the game has had some seconds to deliver them.</summary>
    private void CheckPurchases(PlayersComputer computer)
    {
        if (_book.ReadPurchases(computer.Report!) is not { } purchases)
            AddFinding(PAID_COUNTS_ONCE, $"{computer.Name}: {computer.Report!.Gems} gems can't come from {string.Join(", ", _book.Purchases)}, each bought once");
        else if (!computer.Purchases.IsSubsetOf(purchases))
            AddFinding(PAID_IS_KEPT, $"{computer.Name}: gone are the gems of {string.Join(", ", computer.Purchases.Except(purchases))}");

        computer.Purchases = [.. computer.Game.Purchases];
    }

    private void CheckQuestion(PlayersComputer computer, PlayedGame game, bool isRepeated)
    {
        QuestionCount++;
        if (ReadAccount(computer) is not { } other)
            return;

        AddStep(computer, $"asks which game to continue. {DescribeDifference(game, other)}");
        if (isRepeated && computer.Offered is { } offered && other.Deeds.IsSubsetOf(offered.Deeds))
            AddFinding(ANSWERS_COUNT, $"{computer.Name} asks again. {DescribeDifference(game, other)}");
        else if (game.HasAllOf(other) || (computer.IsRestored ? other with { Rejected = [] } : other).HasAllOf(game))
            AddFinding(QUESTIONS_HAVE_A_REASON, $"{computer.Name} asks. {DescribeDifference(game, other)}");

        computer.Offered = other;
        CheckRecommendation(computer, game, other);
    }

    private void CheckRecommendation(PlayersComputer computer, PlayedGame game, PlayedGame other)
    {
        bool isLocalGreen = computer.Report!.IsLocalGreen;
        var (better, worse) = isLocalGreen ? (game, other) : (other, game);
        if (_book.IsClearlyBetter(worse, better))
            AddFinding(GREEN_IS_BETTER, $"{computer.Name} recommends {(isLocalGreen ? "this game" : "the other one")}. {DescribeDifference(game, other)}");

        // Neither looking at the question nor answering it makes a game better.
        var last = computer.LastQuestion;
        computer.LastQuestion = (game, other, isLocalGreen);
        if (last is not var (lastGame, lastOther, wasLocalGreen) || wasLocalGreen == isLocalGreen || _book.IsClearlyBetter(better, worse))
            return;

        var (lastBetter, lastWorse) = isLocalGreen ? (lastGame, lastOther) : (lastOther, lastGame);
        if (lastBetter.HasSameAs(better) && lastWorse.Deeds.IsSubsetOf(worse.Deeds))
            AddFinding(GREEN_IS_STABLE, $"{computer.Name} now recommends {(isLocalGreen ? "this game" : "the other one")}. {DescribeDifference(game, other)}");
    }

    private string DescribeDifference(PlayedGame game, PlayedGame other)
    {
        return $"Only this one has: {Describe(game, other)}. Only the other one has: {Describe(other, game)}.";

        string Describe(PlayedGame one, PlayedGame without)
        {
            string[] purchases = [.. one.Purchases.Except(without.Purchases)];
            string[] all = [.. new[] { _book.Describe(one.Deeds.Except(without.Deeds)) }.Where(static deeds => deeds.Length > 0), .. purchases];
            return all.Length > 0 ? string.Join(", ", all) : "nothing";
        }
    }

    /// <summary>Returns the game that a new computer would get from the account, or null if that can't be reached.</summary>
    private PlayedGame? ReadAccount(PlayersComputer computer)
    {
        if (!computer.Drive.IsMounted)
            return null;

        foreach (string path in Directory.GetFiles(_visitor.Home, "*", SearchOption.AllDirectories))
            File.Delete(path);

        foreach (string name in computer.Drive.GetFiles())
            File.WriteAllBytes(Path.Combine(_visitor.DriveFolder, name), computer.Drive.Read(name)!);

        var report = _visitor.Do("start", "", _now, "");
        _visitor.Do("cut", "", _now, "");
        _book.RecordChanges(report);
        if (_book.FindMixture(report) is { } mixture)
            AddFinding(GAMES_ARE_COMPLETE, $"account, as seen by {computer.Name}: {mixture}");

        return _book.Read(report);
    }
}
