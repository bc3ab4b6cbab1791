using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Players.Exploring;

/// <param name="Events">The shortest sequence that leads to the fault.</param>
/// <param name="Count">How many sequences lead to it.</param>
public sealed record ExploredFault(string Rule, string Details, IReadOnlyList<string> Events, int Count)
{
    public override string ToString() => $"{Rule}. But: {Details}\n  {string.Join(Explorer.SEPARATOR, Events)}";
}

/// <summary>
/// Plays every sequence of events up to a length, the shortest first. Random play rarely finds faults that need a few events in a certain order.
/// </summary>
/// <param name="createWorld">Called from several threads at once. Each of them only uses one world at a time.</param>
public sealed class Explorer(Func<IExploredWorld> createWorld)
{
    public const string SEPARATOR = ", ";

    private readonly HashSet<UInt128> _states = [];
    private readonly Dictionary<string, ExploredFault> _faults = [];
    private int _sequenceCount;

    /// <summary>One for each rule that was broken.</summary>
    public IReadOnlyCollection<ExploredFault> Faults => _faults.Values;

    public int StateCount => _states.Count;

    public int SequenceCount => _sequenceCount;

    /// <summary>The length up to which every sequence was played.</summary>
    public int CompletedDepth { get; private set; }

    public int ThreadCount { get; init; } = Environment.ProcessorCount;

    /// <param name="firstEvents">Events that come first in each sequence.</param>
    public void Explore(int depth, TimeSpan maxTime, params string[] firstEvents)
    {
        long start = Stopwatch.GetTimestamp();
        var sequences = Continue(firstEvents).ToList();
        for (CompletedDepth = 0; CompletedDepth < depth && sequences.Count > 0; CompletedDepth++)
        {
            var longer = new List<string[]>();
            Parallel.ForEach(sequences, new ParallelOptions { MaxDegreeOfParallelism = ThreadCount }, (sequence, loop) =>
            {
                if (Stopwatch.GetElapsedTime(start) > maxTime)
                {
                    loop.Stop();
                    return;
                }

                var found = Continue(sequence);
                lock (longer)
                    longer.AddRange(found);
            });

            if (Stopwatch.GetElapsedTime(start) > maxTime)
                return;

            // If the time is up before all of them were played, it shouldn't always be those with the same events that are missing.
            sequences = [.. longer.OrderBy(static sequence => GetHash(string.Join(SEPARATOR, sequence)))];
        }
    }

    /// <summary>Plays a single sequence, which may end with an ending.</summary>
    /// <returns>The fault, or null if nothing is wrong.</returns>
    public ExploredFault? Replay(IReadOnlyList<string> events)
    {
        using var world = createWorld();
        return Play(world, events);
    }

    /// <returns>The sequences that are longer by an event, unless an equal world was explored before.</returns>
    private IEnumerable<string[]> Continue(string[] sequence)
    {
        string[] events, endings;
        using (var world = createWorld())
        {
            if (Play(world, sequence) is { } fault)
            {
                Report(fault);
                return [];
            }

            if (!TryAdd(world.State))
                return [];

            (events, endings) = ([.. world.Events], [.. world.Endings]);

            // Nothing else needs this world any more, and some take long to get here.
            if (endings.Length > 0 && Play(world, [.. sequence, endings[0]], playedCount: sequence.Length) is { } faultAtEnd)
                Report(faultAtEnd);
        }

        foreach (string ending in endings.Skip(1))
        {
            if (Replay([.. sequence, ending]) is { } fault)
                Report(fault);
        }

        return events.Select(next => (string[])[.. sequence, next]);
    }

    private static UInt128 GetHash(string text) => BitConverter.ToUInt128(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Keeps only a hash, as there can be millions.</summary>
    private bool TryAdd(string state)
    {
        var hash = GetHash(state);
        lock (_states)
            return _states.Add(hash);
    }

    /// <param name="playedCount">How many of the events the world has played already.</param>
    private ExploredFault? Play(IExploredWorld world, IReadOnlyList<string> events, int playedCount = 0)
    {
        Interlocked.Increment(ref _sequenceCount);
        for (int i = playedCount; i < events.Count; i++)
        {
            try
            {
                world.Play(events[i]);
            }
            catch (Exception exception)
            {
                return new ExploredFault(BrokenRuleException.GetRule(exception), exception.Message, [.. events.Take(i + 1)], Count: 1);
            }
        }

        return null;
    }

    private void Report(ExploredFault fault)
    {
        lock (_faults)
        {
            var shortest = _faults.GetValueOrDefault(fault.Rule, fault);
            int count = ReferenceEquals(shortest, fault) ? 1 : shortest.Count + 1;
            bool isShorter = (fault.Events.Count, string.Join(SEPARATOR, fault.Events)).CompareTo((shortest.Events.Count, string.Join(SEPARATOR, shortest.Events))) < 0;
            _faults[fault.Rule] = (isShorter ? fault : shortest) with { Count = count };
        }
    }
}
