using System.Diagnostics;
using Players.Exploring;

namespace Lab;

/// <summary>Plays every short sequence of events in a part of the game, and prints the shortest one for each fault.</summary>
internal static class Exploration
{
    private const string PURCHASES = "purchases";
    private const string TIME = "time";

    /// <param name="area">The part of the game to explore.</param>
    /// <param name="start">The events that all sequences start with, or empty.</param>
    /// <param name="replay">A single sequence to play, or empty for all.</param>
    /// <returns>Whether nothing was found.</returns>
    public static bool Run(string? area, int depth, int seconds, string start, string replay)
    {
        using var processes = new WorldProcesses(typeof(Exploration).Assembly, area ?? "");
        Explorer explorer = area switch
        {
            "account" => new Explorer(static () => new AccountWorld()),
            PURCHASES or TIME => new Explorer(processes.CreateWorld),
            _ => throw new ArgumentException($"Unknown area '{area}'."),
        };
        return replay.Length > 0 ? Replay(explorer, replay) : Explore(explorer, depth, seconds, Split(start));
    }

    /// <summary>Plays an area with a whole game for <see cref="WorldProcesses"/>.</summary>
    public static void Serve(string area) => WorldProcesses.Serve(() => area switch
    {
        PURCHASES => new PurchaseWorld(),
        TIME => new TimeWorld(),
        _ => throw new ArgumentException($"Unknown area '{area}'."),
    });

    private static string[] Split(string events) => events.Split(Explorer.SEPARATOR, StringSplitOptions.RemoveEmptyEntries);

    private static bool Explore(Explorer explorer, int depth, int seconds, string[] firstEvents)
    {
        long start = Stopwatch.GetTimestamp();
        explorer.Explore(depth, TimeSpan.FromSeconds(seconds), firstEvents);
        foreach (var fault in explorer.Faults)
        {
            Console.WriteLine($"""
                {fault.Rule}. But: {fault.Details}
                  {string.Join("\n  ", fault.Events)}
                  --replay "{string.Join(Explorer.SEPARATOR, fault.Events)}" ({fault.Count} sequences)

                """);
        }

        Console.WriteLine($"""
            events in a row  {explorer.CompletedDepth}{(explorer.CompletedDepth < depth ? " (time is up)" : "")}
            sequences        {explorer.SequenceCount}
            different states {explorer.StateCount}
            faults           {explorer.Faults.Count}
            seconds          {Stopwatch.GetElapsedTime(start).TotalSeconds:0}
            """);
        return explorer.Faults.Count == 0;
    }

    private static bool Replay(Explorer explorer, string events)
    {
        var fault = explorer.Replay(Split(events));
        Console.WriteLine(fault?.ToString() ?? "Nothing is wrong.");
        return fault is null;
    }
}
