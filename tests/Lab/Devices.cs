using System.Diagnostics;
using Players.Devices;

namespace Lab;

/// <summary>Plays on several computers with one account, and lists what players with more than one would complain about.</summary>
internal static class Devices
{
    /// <returns>Whether nothing was found.</returns>
    public static bool Try((int First, int Last) seeds, int weeks)
    {
        long start = Stopwatch.GetTimestamp();
        int steps = 0;
        int questions = 0;
        var findings = new SortedDictionary<int, IReadOnlyList<DeviceFinding>>();

        // One of a player's games runs at a time.
        Parallel.For(seeds.First, seeds.Last + 1, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, seed =>
        {
            using var trial = new DeviceTrial(typeof(Devices).Assembly, seed);
            trial.Play(weeks);
            lock (findings)
            {
                findings[seed] = trial.Findings;
                steps += trial.StepCount;
                questions += trial.QuestionCount;
            }
        });

        var all = findings.SelectMany(static player => player.Value.Select(finding => (Seed: player.Key, Finding: finding))).ToLookup(static item => item.Finding.Rule);
        foreach (var rule in all)
        {
            var (seed, finding) = rule.MinBy(static item => item.Finding.Steps.Count);
            Console.WriteLine($"""
                {rule.Key}. But:
                  {string.Join("\n  ", rule.Select(static item => $"{item.Seed,3}: {item.Finding.Details}"))}

                  This is how it comes to the one of player {seed}:
                  {string.Join("\n  ", finding.Steps)}
                  dotnet run -c Release --project tests/Lab devices --seeds {seed} --weeks {weeks}

                """);
        }

        Console.WriteLine($"""
            players        {findings.Count}
              with faults  {findings.Count(static player => player.Value.Count > 0)}
            steps          {steps}
            questions      {questions}
            minutes        {Stopwatch.GetElapsedTime(start).TotalMinutes:0.0}
            """);
        return all.Count == 0;
    }
}
