using System.Globalization;

namespace Players.Devices;

/// <summary>What the player can win. Two games are compared by how much of each they have.</summary>
/// <param name="Stage">The highest stage that had been won by then, or 0 for other deeds.</param>
public sealed record Deed(string Text, int Wins, int Upgrades, long Stage);

/// <summary>A game, as the player sees it.</summary>
/// <param name="Deeds">The marks of all wins and upgrades in it.</param>
/// <param name="Rejected">Those that the player has given up for this game.</param>
/// <param name="Purchases">What was paid for with real money.</param>
public sealed record PlayedGame(HashSet<string> Deeds, HashSet<string> Rejected, HashSet<string> Purchases)
{
    public static PlayedGame Empty { get; } = new([], [], []);

    /// <summary>Whether nothing would be lost if the player continued with this game instead of the other one.</summary>
    public bool HasAllOf(PlayedGame other) =>
        other.Deeds.IsSubsetOf(Deeds.Union(Rejected)) && other.Purchases.IsSubsetOf(Purchases);

    public bool HasSameAs(PlayedGame other) => other.Deeds.SetEquals(Deeds) && other.Purchases.SetEquals(Purchases);
}

/// <summary>Records everything that the player does, and what a game with some of these deeds must look like.</summary>
public sealed class DeedBook
{
    /// <summary>How many wins and upgrades the first deed stands for.</summary>
    private const int WEEKS_OF_PLAY = 9;

    private readonly Dictionary<string, Deed> _deeds = [];
    private readonly Dictionary<string, WalletChange> _changes = [];
    private readonly Dictionary<string, HashSet<string>> _decisions = [];
    private readonly Dictionary<string, long> _purchases = [];

    /// <summary>All games that there ever were, by their deeds.</summary>
    private readonly HashSet<string> _games = [""];

    private int _lastMark;
    private GameReport? _newGame;

    public IReadOnlyCollection<string> Purchases => _purchases.Keys;

    public string CreateMark() => (++_lastMark).ToString(CultureInfo.InvariantCulture);

    /// <summary>Call it before the player chooses between two games. Whoever sees the mark knows that the question is settled.</summary>
    public string AddDecision(IEnumerable<string> rejected)
    {
        string mark = $"choice{_decisions.Count + 1}";
        _decisions.Add(mark, [.. rejected]);
        return mark;
    }

    /// <summary>For example "wins a stage (2, 5)".</summary>
    public string Describe(IEnumerable<string> marks) => string.Join(
        ", ", marks.GroupBy(mark => _deeds[mark].Text).Select(static deeds => $"{deeds.Key} ({string.Join(", ", deeds.OrderBy(int.Parse))})"));

    /// <summary>Call it with every report.</summary>
    public void RecordChanges(GameReport report)
    {
        if (report.TowerLevels > 0)
            _newGame ??= report;

        foreach (var (mark, change) in report.Changes)
        {
            var sum = _changes.GetValueOrDefault(mark) ?? new WalletChange(0, 0);
            _changes[mark] = new WalletChange(sum.Coins + change.Coins, sum.Gems + change.Gems);
        }
    }

    /// <summary>Records a deed, if it was done.</summary>
    /// <param name="before">The game before it.</param>
    public void RecordDeed(string mark, string text, bool isWin, GameReport before, GameReport after)
    {
        if (!after.Marks.Contains(mark) || before.Marks.Contains(mark))
            return;

        _deeds[mark] = _deeds.Count == 0
            ? new Deed(text, WEEKS_OF_PLAY, WEEKS_OF_PLAY, after.Stage)
            : new Deed(text, isWin ? 1 : 0, isWin ? 0 : 1, isWin ? after.Stage : 0);
        _games.Add(GetKey(after.Marks));
    }

    /// <param name="name">Ends with the amount of gems. The first purchase can bring twice as many.</param>
    /// <returns>The purchase, if the player has received it.</returns>
    public IEnumerable<string> RecordPurchase(string name, GameReport before, GameReport after)
    {
        long gems = CountBoughtGems(after) - CountBoughtGems(before);
        if (gems <= 0)
            return [];

        // Anything more was delivered too often, and the next check reports it.
        long size = long.Parse(name[(name.IndexOf('-', StringComparison.Ordinal) + 1)..], CultureInfo.InvariantCulture);
        _purchases[name] = Math.Min(gems, 2 * size);
        return [name];
    }

    public PlayedGame Read(GameReport report) => new(
        [.. report.Marks.Where(_deeds.ContainsKey)],
        [.. report.Marks.SelectMany(mark => _decisions.GetValueOrDefault(mark) ?? [])],
        ReadPurchases(report) ?? []);

    /// <summary>Returns null if the gems can't come from different purchases.</summary>
    public HashSet<string>? ReadPurchases(GameReport report) => FindPurchases(CountBoughtGems(report), [.. _purchases.Keys]);

    /// <summary>Returns what is wrong with a game, or null if it is one that the player has played.</summary>
    public string? FindMixture(GameReport report)
    {
        if (!_games.Contains(GetKey(report.Marks)))
            return $"There never was a game with just these deeds: {Describe(report.Marks.Where(_deeds.ContainsKey))}";

        var deeds = report.Marks.Select(_deeds.GetValueOrDefault).OfType<Deed>().ToArray();
        long coins = _newGame!.Coins + report.Marks.Sum(mark => _changes.GetValueOrDefault(mark)?.Coins ?? 0);
        if (report.Coins != coins)
            return $"The wallet belongs to another game: {report.Coins} coins instead of {coins}";

        long stage = deeds.Select(static deed => deed.Stage).DefaultIfEmpty().Max();
        if (report.Stage != stage)
            return $"The stages belong to another game: {report.Stage} are won instead of {stage}";

        // The first deed comes without upgrades.
        long levels = _newGame.TowerLevels + deeds.Count(static deed => deed.Wins == 0);
        return report.TowerLevels == levels ? null : $"The towers belong to another game: they have {report.TowerLevels} levels instead of {levels}";
    }

    /// <summary>Whether a game has at least as much of everything that was won since the two parted, and more of something.</summary>
    public bool IsClearlyBetter(PlayedGame game, PlayedGame other)
    {
        var (wins, upgrades, stage) = Count(game.Deeds.Except(other.Deeds));
        var (otherWins, otherUpgrades, otherStage) = Count(other.Deeds.Except(game.Deeds));
        return wins >= otherWins && upgrades >= otherUpgrades && stage >= otherStage && wins + upgrades > otherWins + otherUpgrades;
    }

    private (int Wins, int Upgrades, long Stage) Count(IEnumerable<string> marks)
    {
        var deeds = marks.Select(mark => _deeds[mark]).ToArray();
        return (deeds.Sum(static deed => deed.Wins), deeds.Sum(static deed => deed.Upgrades), deeds.Select(static deed => deed.Stage).DefaultIfEmpty().Max());
    }

    private string GetKey(IEnumerable<string> marks) => string.Join(' ', marks.Where(_deeds.ContainsKey).Order(StringComparer.Ordinal));

    private long CountBoughtGems(GameReport report) =>
        report.Gems - _newGame!.Gems - report.Marks.Sum(mark => _changes.GetValueOrDefault(mark)?.Gems ?? 0);

    /// <summary>Each purchase has its own amount, so the sum tells which ones it contains.</summary>
    private HashSet<string>? FindPurchases(long gems, string[] candidates)
    {
        if (gems == 0)
            return [];

        for (int i = 0; i < candidates.Length; i++)
        {
            if (FindPurchases(gems - _purchases[candidates[i]], candidates[(i + 1)..]) is { } others)
                return [candidates[i], .. others];
        }

        return null;
    }
}
