using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Newtonsoft.Json;

namespace Players.Exploring;

/// <summary>Worlds with a whole game, each in another process: a process can only run one game at a time.</summary>
/// <param name="program">The program to start, which passes the argument after <see cref="COMMAND"/> on and calls <see cref="Serve"/>.</param>
/// <param name="area">That argument.</param>
public sealed class WorldProcesses(Assembly program, string area) : IDisposable
{
    public const string COMMAND = "world";

    private const string NEW_WORLD = "new";
    private const string DESCRIBE = "describe";
    private const string PLAY = "play ";

    private static readonly TimeSpan MaxSilence = TimeSpan.FromMinutes(2);

    /// <summary>Starting a process takes as long as dozens of worlds, so those that are done get the next one.</summary>
    private readonly ConcurrentBag<Process> _idleProcesses = [];

    /// <summary>Reads a command from each line of the standard input, and answers with a line.</summary>
    public static void Serve(Func<IExploredWorld> createWorld)
    {
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        IExploredWorld? world = null;
        while (Console.ReadLine() is { } command)
        {
            if (command == NEW_WORLD)
                world?.Dispose();

            output.WriteLine(JsonConvert.SerializeObject(command switch
            {
                NEW_WORLD => Play(() => world = createWorld()),
                DESCRIBE => new Answer { State = world!.State, Events = [.. world.Events], Endings = [.. world.Endings] },
                _ => Play(() => world!.Play(command[PLAY.Length..])),
            }));
        }

        world?.Dispose();
    }

    /// <summary>Disposing the world frees its process for the next one.</summary>
    public IExploredWorld CreateWorld()
    {
        var world = new RemoteWorld(this, _idleProcesses.TryTake(out var process) ? process : Start());
        world.Request(NEW_WORLD);
        return world;
    }

    public void Dispose()
    {
        foreach (var process in _idleProcesses)
        {
            process.StandardInput.Close();
            if (!process.WaitForExit(TimeSpan.FromSeconds(10)))
                process.Kill(entireProcessTree: true);

            process.Dispose();
        }
    }

    private static Answer Play(Action action)
    {
        try
        {
            action();
            return new Answer();
        }
        catch (Exception exception)
        {
            return new Answer { Rule = BrokenRuleException.GetRule(exception), Details = exception.Message };
        }
    }

    private Process Start() => Process.Start(new ProcessStartInfo("dotnet", [program.Location, COMMAND, area])
    {
        RedirectStandardInput = true, RedirectStandardOutput = true,
    })!;

    private sealed class RemoteWorld(WorldProcesses owner, Process process) : IExploredWorld
    {
        private Answer? _description;

        public IEnumerable<string> Events => Description.Events;

        public IEnumerable<string> Endings => Description.Endings;

        public string State => Description.State;

        private Answer Description => _description ??= Request(DESCRIBE);

        public void Play(string name)
        {
            _description = null;
            Request(PLAY + name);
        }

        public Answer Request(string command)
        {
            process.StandardInput.WriteLine(command);
            var response = process.StandardOutput.ReadLineAsync();

            // A game that hangs counts as one that crashes.
            if (!response.Wait(MaxSilence))
                process.Kill(entireProcessTree: true);

            if (response.Result is not { } line)
            {
                process.WaitForExit();
                throw new BrokenRuleException("The game never crashes", $"Its process ended with status {process.ExitCode}.");
            }

            var answer = JsonConvert.DeserializeObject<Answer>(line)!;
            return answer.Rule is null ? answer : throw new BrokenRuleException(answer.Rule, answer.Details);
        }

        public void Dispose()
        {
            if (process.HasExited)
                process.Dispose();
            else
                owner._idleProcesses.Add(process);
        }
    }

    private sealed record Answer
    {
        /// <summary>The rule that was broken; null if none was.</summary>
        public string? Rule { get; init; }

        public string Details { get; init; } = "";

        public string State { get; init; } = "";

        public string[] Events { get; init; } = [];

        public string[] Endings { get; init; } = [];
    }
}
