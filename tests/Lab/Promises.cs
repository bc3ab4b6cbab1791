namespace Lab;

/// <summary>What a month holds for everybody who plays half an hour a day.</summary>
internal static class Promises
{
    /// <summary>Each of them brings something new.</summary>
    public const int FIRST_DAYS = 10;

    private const int MOST_DAYS_BETWEEN_NEWS = 3;
    private const int WEEK = 7;
    private const double LEAST_WON = .45;
    private const double MOST_WON = .7;

    /// <returns>Whether all are kept.</returns>
    public static bool Report(IReadOnlyList<Day[]> diaries)
    {
        Console.WriteLine();
        return Tell("something new every day until day 10, then every third day", diaries, FindDaysWithoutNews)
            & Tell("45 to 70 % of the campaign's runs are won in every week after the first", diaries, FindOtherWeeks)
            & Tell("no day without a victory", diaries, static days => days.Where(static day => day.Victories == 0).Select(static day => $"day {day.Number}"))
            & Tell("nothing piles up without use", diaries, FindPiles);
    }

    private static bool Tell(string promise, IReadOnlyList<Day[]> diaries, Func<Day[], IEnumerable<string>> find)
    {
        string[] broken = [.. diaries.Select((days, index) => (Player: index + 1, Faults: string.Join(", ", find(days))))
            .Where(static player => player.Faults.Length > 0).Select(static player => $"player {player.Player}: {player.Faults}")];
        Console.WriteLine($"{(broken.Length == 0 ? "kept  " : "BROKEN")} {promise}{(broken.Length == 0 ? "" : $" ({string.Join("; ", broken)})")}");
        return broken.Length == 0;
    }

    private static IEnumerable<string> FindDaysWithoutNews(Day[] days)
    {
        int last = 0;
        foreach (var day in days)
        {
            if (day.News.Count > 0)
                last = day.Number;
            else if (day.Number <= FIRST_DAYS || day.Number - last >= MOST_DAYS_BETWEEN_NEWS)
                yield return $"day {day.Number}";
        }
    }

    /// <summary>What is left after the last whole week counts with it.</summary>
    private static IEnumerable<string> FindOtherWeeks(Day[] days)
    {
        int weeks = days.Length / WEEK;
        foreach (var week in days.GroupBy(day => Math.Min((day.Number - 1) / WEEK, weeks - 1)).Skip(1))
        {
            double won = (double)week.Sum(static day => day.Victories) / week.Sum(static day => day.Runs);
            if (won is < LEAST_WON or > MOST_WON)
                yield return $"week {week.Key + 1} {won:P0}";
        }
    }

    /// <summary>In the second half of the time.</summary>
    private static IEnumerable<string> FindPiles(Day[] days)
    {
        var late = days[(days.Length / 2)..];
        (string Name, double Left, double Most)[] purses =
        [
            ("coins", late.Average(static day => day.Coins), late.Average(static day => day.CoinsIn)),
            ("gems", late.Average(static day => day.Gems), 600),
            ("parts", late.Average(static day => day.Parts), late.Average(static day => day.PartsWanted)),
            ("energy", late.Average(static day => day.Energy), 30),
            ("tokens", late.Average(static day => day.SkipTokens), 3),
        ];
        return purses.Where(static purse => purse.Left > purse.Most).Select(static purse => $"{purse.Name} {purse.Left:0}, {purse.Most:0} would be enough");
    }
}
