using System.Text.Json;
using Entities.Tests.Run;

namespace Lab;

/// <summary>A month of several players, each in a process of his own, as the mean of all.</summary>
internal static class Month
{
    private const int HARDEST = 12;

    private static readonly (string Title, Func<Day, double> Value, string Format)[] Columns =
    [
        ("runs", static day => day.Runs, "0.0"), ("won", static day => day.Victories, "0.0"),
        ("challenges", static day => day.ChallengeRuns, "0.0"), ("won", static day => day.ChallengeVictories, "0.0"),
        ("minutes a run", static day => day.FightMinutes / (day.Runs + day.ChallengeRuns), "0.0"),
        ("stage", static day => day.Stage, "0"), ("profile", static day => day.Profile, "0"),
        ("towers", static day => day.TowerLevel, "0.0"), ("talents", static day => day.Talents, "0"), ("pass", static day => day.PassTier, "0"),
        ("coins in", static day => day.CoinsIn, "0"), ("left", static day => day.Coins, "0"),
        ("gems in", static day => day.GemsIn, "0"), ("left", static day => day.Gems, "0"),
        ("parts left", static day => day.Parts, "0"), ("wanted", static day => day.PartsWanted, "0"),
        ("least energy", static day => day.Energy, "0"), ("runs without", static day => day.Stops, "0.0"), ("tokens", static day => day.SkipTokens, "0.0"),
        ("new things", static day => day.News.Count, "0.0"),
    ];

    /// <summary>One player's days, each as a line of JSON.</summary>
    public static void KeepDiary(int seed, int days, int minutes, bool pays)
    {
        using var game = new GameSession(seed);
        var player = new Regular(game, seed, pays);
        for (int day = 1; day <= days; day++)
            Console.WriteLine(JsonSerializer.Serialize(player.Play(day, minutes)));
    }

    /// <returns>Whether all promises were kept.</returns>
    public static async Task<bool> Play((int First, int Last) seeds, string[] options)
    {
        var diaries = await Task.WhenAll(Enumerable.Range(seeds.First, seeds.Last - seeds.First + 1)
            .Select(seed => OwnProcess.Run<Day>(["diary", "--seeds", $"{seed}", .. options])));
        Console.WriteLine($"| day | {string.Join(" | ", Columns.Select(static column => column.Title))} |\n|{string.Concat(Enumerable.Repeat("---|", Columns.Length + 1))}");
        for (int i = 0; i < diaries.Min(static days => days.Length); i++)
            Console.WriteLine($"| {i + 1} | {string.Join(" | ", Columns.Select(column => diaries.Average(days => column.Value(days[i])).ToString(column.Format)))} |");

        foreach (var (days, index) in diaries.Select(static (days, index) => (days, index)))
            Console.WriteLine($"\nPlayer {seeds.First + index}, new from day {Promises.FIRST_DAYS - 2} on: {string.Join("; ", days.Skip(Promises.FIRST_DAYS - 3).Where(static day => day.News.Count > 0).Select(static day => $"{day.Number} {string.Join(", ", day.News)}"))}");

        var lost = diaries.SelectMany(static days => days.SelectMany(static day => day.Lost)).CountBy(static stage => stage).OrderByDescending(static pair => pair.Value);
        Console.WriteLine($"\nLost most often: {string.Join(", ", lost.Take(HARDEST).Select(static pair => $"{pair.Key} {pair.Value}"))}");
        return Promises.Report(diaries);
    }
}
