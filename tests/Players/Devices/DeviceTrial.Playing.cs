using System.Globalization;

namespace Players.Devices;

/// <summary>What the player does from day to day.</summary>
public sealed partial class DeviceTrial
{
    /// <summary>The game checks the account a bit more often than that while it asks.</summary>
    private const int CHECK_SECONDS = 22;

    private static readonly string[] GemPacks = ["gems-80", "gems-450", "gems-1000", "gems-2200"];

    private PlayersComputer? _lastComputer;

    /// <param name="daysPerWeek">How many days it takes until the player answers all questions, and all computers are compared.</param>
    public void Play(int weeks, int daysPerWeek = 7)
    {
        var first = _computers[0];
        Open(first);
        Do(first, "prepare", "plays for some weeks", mark: _book.CreateMark());
        Look(first, 5);
        Leave(first);
        for (int day = 1; day <= weeks * daysPerWeek; day++)
        {
            var morning = _now.Date.AddDays(1).AddHours(7);
            for (int sessions = _random.Next(1, 4); sessions > 0; sessions--)
            {
                Pass(TimeSpan.FromMinutes(_random.Next(5, 300)));
                PlaySession(ChooseComputer(day));
            }

            if (_now < morning)
                Pass(morning - _now);

            if (day % daysPerWeek == 0)
                CompareAll();
        }
    }

    /// <summary>Often another one than last time. A new computer joins in after some days.</summary>
    private PlayersComputer ChooseComputer(int day)
    {
        int count = Math.Min(_computers.Count, 1 + (day + 1) / 2);
        int index = _random.Next(count);
        if (_computers[index] == _lastComputer && Chance(60))
            index = (index + 1) % count;

        return _lastComputer = _computers[index];
    }

    private bool Chance(int percent) => _random.Next(100) < percent;

    /// <summary>Nobody is at any computer.</summary>
    private void Pass(TimeSpan time)
    {
        const int PARTS = 3;
        for (int i = 0; i < PARTS; i++)
        {
            _now += time / PARTS;
            _drive.Sync(_now);
            foreach (var computer in _computers.Where(static computer => computer is { State: not GameState.Off, IsMinimised: false }))
                Check(computer, Run(computer, "wait", "25", ""), chosen: null);

            _drive.Sync(_now);
        }
    }

    private void PlaySession(PlayersComputer computer)
    {
        if (computer.State == GameState.Off)
            ChangeFiles(computer);

        if (computer.Drive.IsMounted && Chance(12))
        {
            AddStep(computer, "can't reach the account's folder");
            computer.Drive.IsMounted = false;
        }
        else if (!computer.Drive.IsMounted && Chance(70))
        {
            AddStep(computer, "can reach the account's folder again");
            computer.Drive.IsMounted = true;
            _drive.Sync(_now);
        }

        var state = computer.State;
        Open(computer);

        // Players continue where they were, before they look at anything else.
        if (state == GameState.AtTower && Chance(60))
            Upgrade(computer);

        Look(computer, 4);
        FinishRun(computer);
        for (int deeds = _random.Next(5); deeds > 0 && TryAnswer(computer); deeds--)
            Act(computer);

        if (Chance(60))
            Look(computer, _random.Next(1, 8));

        if (TryAnswer(computer) || Chance(50))
            Leave(computer);
    }

    /// <summary>The saves can be copied while the game is closed.</summary>
    private void ChangeFiles(PlayersComputer computer)
    {
        if (Chance(10) && computer.Report is { } report)
        {
            string folder = Path.Combine(_folder, computer.Name + "-backup");
            CopySaves(computer.Process.Home, folder);
            computer.Backup = (folder, computer.Game, report);
            AddStep(computer, "makes a backup of the saves");
        }
        else if (Chance(10) && computer.Backup is { } backup)
        {
            CopySaves(backup.Folder, computer.Process.Home);
            (computer.Game, computer.Report, computer.Purchases, computer.IsRestored) = (backup.Game, backup.Report, [.. backup.Game.Purchases], true);
            AddStep(computer, "restores the backup");
        }
        else if (computer.Report is null && Chance(30)
            && _computers.Find(static other => other is { State: GameState.Off, Report: not null }) is { } source)
        {
            CopySaves(source.Process.Home, computer.Process.Home);
            (computer.Game, computer.Report, computer.Purchases) = (source.Game, source.Report, [.. source.Game.Purchases]);
            AddStep(computer, $"gets a copy of the saves from {source.Name}");
        }
    }

    /// <summary>Without the folder of the account.</summary>
    private static void CopySaves(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (string file in Directory.GetFiles(to))
            File.Delete(file);

        foreach (string file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }

    private void Open(PlayersComputer computer)
    {
        bool isOff = computer.State == GameState.Off;
        (computer.State, computer.IsMinimised) = (isOff ? GameState.InMenu : computer.State, false);
        if (isOff && computer.Report is not null)
            computer.Report = computer.Report with { IsAsking = false };

        Do(computer, isOff ? "start" : "return", isOff ? "starts the game" : "returns to the game");
    }

    private void Leave(PlayersComputer computer)
    {
        const int MENU = 4;
        switch (IsAsking(computer) && Chance(50) ? MENU : _random.Next(10))
        {
            case 0:
                Do(computer, "cut", "loses power");
                computer.State = GameState.Off;
                return;
            case 1 or 2 when !IsAsking(computer) && Do(computer, "open tower", "opens the window of a tower", $"{_random.Next(20)}").Obstacle is null:
                computer.State = GameState.AtTower;
                break;
            case 3 when !IsAsking(computer) && Do(computer, "start run", "starts a run").Obstacle is null:
                computer.State = GameState.InRun;
                break;
            case MENU:
                computer.State = GameState.InMenu;
                break;
            default:
                Do(computer, "close", "closes the game");
                computer.State = GameState.Off;
                return;
        }

        computer.IsMinimised = Chance(40);
        Do(computer, computer.IsMinimised ? "minimise" : "leave", computer.IsMinimised ? "minimises the game" : "leaves the game open");
    }

    private void Look(PlayersComputer computer, int seconds)
    {
        Do(computer, "look", "", seconds.ToString(CultureInfo.InvariantCulture));
        CheckPurchases(computer);
    }

    private void FinishRun(PlayersComputer computer)
    {
        if (computer.Report!.IsInRun && !IsAsking(computer))
            Do(computer, "finish run", "wins the run", mark: _book.CreateMark());
    }

    private void Act(PlayersComputer computer)
    {
        switch (_random.Next(10))
        {
            case 0 or 1 or 2:
                Do(computer, "win", "wins a stage", mark: _book.CreateMark());
                break;
            case 3 or 4 or 5 or 6:
                if (Do(computer, "open tower", "", $"{_random.Next(20)}").Obstacle is not null)
                    return;

                for (int upgrades = _random.Next(1, 4); upgrades > 0; upgrades--)
                    Upgrade(computer);

                break;
            case 7:
                Buy(computer);
                break;
            case 8:
                Do(computer, "rename", "changes the player's name", $"Nova {_random.Next(1000)}");
                break;
            default:
                Do(computer, "equip", "equips another tower", $"{_random.Next(20)}");
                break;
        }
    }

    private void Upgrade(PlayersComputer computer) => Do(computer, "press upgrade", "upgrades a tower", mark: _book.CreateMark());

    /// <summary>Each pack only once, to tell them apart.</summary>
    private void Buy(PlayersComputer computer)
    {
        if (Chance(50) && GemPacks.Except(_book.Purchases).FirstOrDefault() is { } pack)
            Do(computer, "buy", $"buys {pack}", pack);
    }

    private static bool IsAsking(PlayersComputer computer) => computer.Report!.IsAsking;

    /// <returns>Whether the player can go on.</returns>
    private bool TryAnswer(PlayersComputer computer, bool isCareful = false)
    {
        if (!IsAsking(computer))
            return true;

        if (!isCareful && Chance(40))
            return false;

        // The question takes some seconds to show what has just arrived.
        var other = ReadAccount(computer);
        while (other is not null && computer.Offered?.HasSameAs(other) != true)
        {
            computer.Offered = other;
            Look(computer, CHECK_SECONDS);
            other = ReadAccount(computer);
        }

        if (other is null || !IsAsking(computer))
            return !IsAsking(computer);

        var game = computer.Game;
        CheckRecommendation(computer, game, other);
        bool isLocal = _book.IsClearlyBetter(game, other) || (!_book.IsClearlyBetter(other, game) && computer.Report!.IsLocalGreen);
        if (!isCareful && Chance(25))
            isLocal = !isLocal;

        var (chosen, rejected) = isLocal ? (game, other) : (other, game);
        string[] lost = [.. rejected.Deeds.Except(chosen.Deeds)];
        _givenUp.UnionWith(lost);
        computer.IsRestored = false;
        chosen = chosen with { Purchases = [.. chosen.Purchases, .. rejected.Purchases] };
        string answer = isLocal ? "continues with this game" : "continues with the other game";
        Do(computer, "answer", answer, isLocal ? "local" : "", _book.AddDecision(lost), chosen);
        Look(computer, 3);
        return !IsAsking(computer);
    }

    /// <summary>Once a week, the player answers all questions. Then all computers have to agree.</summary>
    private void CompareAll()
    {
        const int ROUNDS = 3;
        string[] paid = [.. _computers.SelectMany(static computer => computer.Purchases).Distinct()];
        for (int round = 1; round <= ROUNDS; round++)
        {
            foreach (var computer in _computers)
            {
                computer.Drive.IsMounted = true;
                _drive.Sync(_now, isComplete: true);
                Open(computer);
                Look(computer, 25);

                // Whatever is won in the last round reaches the others too late.
                if (round < ROUNDS)
                    FinishRun(computer);

                if (round == ROUNDS && IsAsking(computer))
                    AddFinding(ALL_AGREE, $"{computer.Name} still asks after all questions were answered");

                for (int i = 0; i < ROUNDS && !TryAnswer(computer, isCareful: true); i++)
                    Look(computer, 5);

                Look(computer, 25);
                Do(computer, "close", "closes the game");
                computer.State = GameState.Off;
                _drive.Sync(_now, isComplete: true);
            }
        }

        foreach (var computer in _computers.Where(computer => !computer.Game.Deeds.SetEquals(_computers[0].Game.Deeds)))
            AddFinding(ALL_AGREE, $"{computer.Name} and {_computers[0].Name}: {DescribeDifference(computer.Game, _computers[0].Game)}");

        foreach (var computer in _computers.Where(computer => !computer.Game.Purchases.IsSupersetOf(paid)))
            AddFinding(PAID_IS_KEPT, $"{computer.Name}: in the end, gone are the gems of {string.Join(", ", paid.Except(computer.Game.Purchases))}");

        _computers.ForEach(static computer => computer.Backup = null);
        _givenUp.Clear();
        _steps.RemoveRange(1, _steps.Count - 1);
        _steps.Add("All computers have the same game.");
    }
}
