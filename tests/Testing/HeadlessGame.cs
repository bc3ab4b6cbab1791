using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Frames;
using Engine.Logging;
using Engine.Objects;
using Microsoft.Extensions.Time.Testing;

namespace Testing;

/// <summary>
/// A game without window or sound, stepped by hand. It has its own clock, seed and empty save folder, and notes what was
/// logged. What a test changes about the program, such as the content folder, is as before when its game has ended. Tests
/// are synchronous: nobody would step the game while one awaits; see <see cref="Run(Func{Task}, double)"/>.
/// </summary>
public class HeadlessGame : IDisposable
{
    public const double FRAME_SECONDS = 1 / 60d;

    /// <summary>Saves are written through to the disk, which tests would wait for most of their time. Memory needs none.</summary>
    private static readonly string TempFolder = Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath();

    private readonly Action _restoreProgram = RememberProgram();
    private readonly List<LogEntry> _log = [];
    private readonly bool _isFolderKept;
    private GameLoop _loop;
    private Dictionary<string, byte[]>? _survivingFiles;

    /// <param name="begin">What the game's clock shows at first; null is the same moment each time.</param>
    /// <param name="saveFolder">Of a player who is there already, and stays. Without one he is new and goes with the game.</param>
    public HeadlessGame(int seed = 1, DateTimeOffset? begin = null, string? saveFolder = null)
    {
        WallClock = new FakeTimeProvider(begin ?? new DateTimeOffset(2030, 1, 15, 12, 0, 0, TimeSpan.Zero));
        Clock.Source = WallClock;
        Chance.Seed(seed);
        Log.WritesToConsole = false;

        // Colours are read once for all tests: here, before one puts another content folder in place.
        Palette.HasStyle("");
        Log.Written += Note;
        _isFolderKept = saveFolder is not null;
        App.SaveFolder = SaveFolder = Directory.CreateDirectory(saveFolder ?? Path.Combine(TempFolder, $"zorvane-test-{Guid.NewGuid():N}")).FullName;
        App.Device = Device;
        App.ProductName = "Zorvane";
        App.Version = "1.0.0";
        _loop = new GameLoop();
        SynchronizationContext.SetSynchronizationContext(new InPlace());
    }

    public GameLoop Loop
    {
        get
        {
            // The test runner puts its own context on the thread before each test.
            if (GameLoop.IsRunning)
                _loop.Enter();

            return _loop;
        }
    }

    public FakeTimeProvider WallClock { get; }

    public string SaveFolder { get; }

    public RecordingDevice Device { get; } = new();

    /// <summary>Whether no save can be written over the one that is there.</summary>
    public bool IsDiskFull
    {
        get => Directory.GetDirectories(SaveFolder, "*" + WholeFile.FRESH).Length > 0;
        set
        {
            foreach (string obstacle in Directory.GetDirectories(SaveFolder, "*" + WholeFile.FRESH))
                Directory.Delete(obstacle);

            foreach (string save in value ? Directory.GetFiles(SaveFolder, "*.dat") : [])
                Directory.CreateDirectory(save + WholeFile.FRESH);
        }
    }

    public IReadOnlyList<LogEntry> Logged => _log;

    /// <summary>Errors and exceptions so far.</summary>
    public IEnumerable<string> Errors =>
        _log.Where(entry => entry.Kind is LogKind.Error or LogKind.Exception).Select(entry => entry.ToString());

    public T Add<T>(T component, string name = "Test") where T : Component
    {
        var root = new SceneObject(name);
        root.Add(component);
        Loop.Scenes.Active.Add(root);
        return component;
    }

    public T Find<T>() where T : class =>
        Loop.Scenes.FindFirst<T>() ?? throw new InvalidOperationException($"No active {typeof(T).Name} is in the game.");

    /// <summary>What a frame sets going on other threads is over before the next one, however slow the machine is.</summary>
    public void StepFrames(int count = 1)
    {
        for (int i = 0; i < count; i++)
        {
            WallClock.Advance(TimeSpan.FromSeconds(FRAME_SECONDS));
            Loop.Step(FRAME_SECONDS);
            Loop.Background.Finish();
        }
    }

    public void StepSeconds(double seconds) => StepFrames((int)Math.Round(seconds / FRAME_SECONDS));

    /// <summary>Steps until the condition holds and fails when that takes more than the given game seconds.</summary>
    public void StepUntil(Func<bool> condition, double atMostSeconds = 30)
    {
        const int LAST_CHANCES = 100;
        for (int left = (int)(atMostSeconds / FRAME_SECONDS); !condition(); left--)
        {
            if (left == -LAST_CHANCES)
                throw new TimeoutException($"The condition did not hold within {atMostSeconds} seconds.");

            // On a busy machine thousands of frames pass before a thread that has done its work can say so.
            if (left <= 0)
                SpinWait.SpinUntil(condition, millisecondsTimeout: 10);

            StepFrames();
        }
    }

    /// <summary>Steps until the task has ended and passes its failure on.</summary>
    public void Run(Func<Task> start, double atMostSeconds = 30)
    {
        Loop.Enter();
        var task = start();
        StepUntil(() => task.IsCompleted, atMostSeconds);
        task.GetAwaiter().GetResult();
    }

    public T Run<T>(Func<Task<T>> start, double atMostSeconds = 30)
    {
        Task<T>? task = null;
        Run(() => (Task)(task = start()), atMostSeconds);
        return task!.Result;
    }

    /// <summary>
    /// Ends the game as a power cut does: what is not on disk yet is lost. The next one starts on what is. Objects, services and
    /// assets that were taken before belong to the former game.
    /// </summary>
    public void Kill()
    {
        _survivingFiles = Directory.GetFiles(SaveFolder, "*", SearchOption.AllDirectories).ToDictionary(static path => path, FileInUse.ReadBytes);
        Restart();
    }

    /// <summary>Ends the game and starts the next one on the same save folder, as a new process would.</summary>
    public virtual void Restart()
    {
        Loop.Dispose();
        RestoreFiles();
        _loop = new GameLoop();
    }

    public virtual void Dispose()
    {
        Loop.Dispose();
        Log.Written -= Note;
        Log.WritesToConsole = true;
        Clock.Source = TimeProvider.System;
        SynchronizationContext.SetSynchronizationContext(null);
        _restoreProgram();
        if (!_isFolderKept)
            Directory.Delete(SaveFolder, recursive: true);

        GC.SuppressFinalize(this);
    }

    private static Action RememberProgram()
    {
        var before = (Content.Folder, App.ProductName, App.Version, App.Device, App.Notifications);
        return () => (Content.Folder, App.ProductName, App.Version, App.Device, App.Notifications) = before;
    }

    private void RestoreFiles()
    {
        if (_survivingFiles is null)
            return;

        foreach (string path in Directory.GetFiles(SaveFolder, "*", SearchOption.AllDirectories))
            File.Delete(path);

        foreach (var (path, content) in _survivingFiles)
            File.WriteAllBytes(path, content);

        _survivingFiles = null;
    }

    private void Note(LogEntry entry)
    {
        lock (_log)
            _log.Add(entry);
    }

    /// <summary>
    /// The test runner lays its own context over the one that it finds, and waits for all that is posted there. What a test
    /// begins before it asks for the loop would go on on another thread, or after the test and so never.
    /// </summary>
    private sealed class InPlace : SynchronizationContext
    {
        public override void Post(SendOrPostCallback d, object? state) => d(state);
    }
}
