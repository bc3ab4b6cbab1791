using System.Globalization;
using System.Numerics;
using Engine.Device;
using Engine.Input;
using Engine.Objects;
using Entities.Authentication.View;
using Entities.Economy;
using Entities.Level.Collection;
using Entities.View;
using Entities.View.Shell;
using Entities.WorldProgress;
using Newtonsoft.Json;
using Tesk.Adverts.Mock;
using Tesk.Core.GlobalManager;
using Tesk.GameServices;
using Testing;

namespace Players.Devices;

/// <summary>
/// One of the player's computers, in a process of its own. It reads a command from each line of the standard input, and answers with a
/// line about its game.
/// </summary>
public sealed class Computer : IDisposable
{
    /// <summary>The folder with the account, among the saves.</summary>
    public const string DRIVE = "drive";

    private const double LONG_FRAME_SECONDS = .1;

    private readonly string _home;
    private readonly DeedRecorder _recorder;
    private readonly TimeSpan _clockError;
    private GameSession? _game;
    private bool _isOn;
    private bool _isPowerCut;
    private bool _isMinimised;

    private Computer(string home, TimeSpan clockError)
    {
        (_home, _clockError) = (home, clockError);
        GameLoop.Started += UseDrive;
        _recorder = new DeedRecorder(Path.GetFileName(home) + "-");
    }

    /// <param name="arguments">The folder of the saves, and by how many seconds the clock is wrong.</param>
    public static void Run(IReadOnlyList<string> arguments)
    {
        using var computer = new Computer(arguments[0], TimeSpan.FromSeconds(int.Parse(arguments[1], CultureInfo.InvariantCulture)));
        while (Console.ReadLine() is { } line)
            Console.WriteLine(JsonConvert.SerializeObject(computer.Obey(JsonConvert.DeserializeObject<ComputerCommand>(line)!)));
    }

    public void Dispose()
    {
        _game?.Dispose();
        _recorder.Dispose();
        GameLoop.Started -= UseDrive;
    }

    private GameReport Obey(ComputerCommand command)
    {
        var time = new DateTimeOffset(command.Time, TimeSpan.Zero) + _clockError;
        if (_game is { } game && time > game.WallClock.GetUtcNow())
            game.WallClock.Advance(time - game.WallClock.GetUtcNow());

        _recorder.CurrentMark = command.Mark;
        string? obstacle;
        bool isStuck = false;
        try
        {
            obstacle = Act(command, time);
        }
        catch (Exception exception)
        {
            // A pointer refuses to press a button that something covers. Players wouldn't mind.
            isStuck = exception is not InvalidOperationException;
            obstacle = exception.Message;
        }

        return Describe(obstacle, isStuck, (_game!.WallClock.GetUtcNow() - time).TotalSeconds);
    }

    private string? Act(ComputerCommand command, DateTimeOffset time)
    {
        // The player would have to close them.
        SurprisedPlayer.Adverts?.Faults = MockFaults.NoFill | MockFaults.DisplayFailure;
        switch (command.Action)
        {
            case "start":
                Start(time);
                break;
            case "close":
                _game!.Loop.Dispose();
                _isOn = false;
                break;
            case "cut":
                (_isOn, _isPowerCut) = (false, true);
                break;
            case "minimise" or "leave":
                _isMinimised = command.Action == "minimise";
                _game!.Loop.SetFocus(false);
                _game.Loop.SetPaused(_isMinimised);
                break;
            case "return":
                _isMinimised = false;
                _game!.Loop.SetPaused(false);
                _game.Loop.SetFocus(true);
                new ScriptedPointer(Pointers.LEFT).MoveTo(new Vector2(command.Time % 97, 5));
                _game.StepSeconds(1);
                break;
            case "wait" when !_isMinimised:
                _game!.StepFrames((int)(double.Parse(command.Detail, CultureInfo.InvariantCulture) / LONG_FRAME_SECONDS), LONG_FRAME_SECONDS);
                break;
            case "wait":
                break;
            default:
                return new DevicePlayer(_game!).Act(command);
        }

        return null;
    }

    private void Start(DateTimeOffset time)
    {
        if (_game is null)
            _game = new GameSession(startTime: time, saveFolder: _home);
        else if (_isPowerCut)
            _game.Kill();
        else
            _game.Restart();

        (_isOn, _isPowerCut, _isMinimised) = (true, false, false);
    }

    private void UseDrive(GameLoop loop) => Preferences.SetText(GameServicesSettings.FOLDER_KEY, Path.Combine(_home, DRIVE));

    private GameReport Describe(string? obstacle, bool isStuck, double seconds)
    {
        var changes = _recorder.Changes.ToDictionary();
        _recorder.Changes.Clear();
        if (!_isOn || !Inventory.IsLoaded)
            return new GameReport(obstacle, isStuck, [], changes, 0, 0, 0, 0, false, false, false, seconds);

        _ = _game!.Loop;
        var question = GameSession.FindOpen<ZRVMigrationWindowController>();
        return new GameReport(
            obstacle, isStuck, DeedRecorder.ReadMarks(), changes,
            DeedRecorder.GetBalance(CurrencyGlobalData.SoftCurrency), DeedRecorder.GetBalance(CurrencyGlobalData.Gems),
            AGame.Require<WorldManager>().HighestStageIndexCompleted + 1, AGame.Require<LoadoutManager>().AllTowers.Sum(static tower => tower.CurrentLevel),
            _game.Levels.IsLevelPlaying, question is not null, question?._ContinueButton.Color == ButtonColor.Green, seconds);
    }
}
