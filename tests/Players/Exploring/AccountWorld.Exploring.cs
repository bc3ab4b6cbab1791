using System.Globalization;
using System.Text;
using Tesk.GameServices.CloudSave;
using Tesk.GameServices.CloudSave.Data;

namespace Players.Exploring;

/// <summary>What can happen next, and when two worlds are equal.</summary>
public sealed partial class AccountWorld
{
    private const int MAX_STEPS = 50;

    /// <summary>How the player answers all remaining questions, counted from 0. True to keep the game at hand.</summary>
    private static readonly Dictionary<string, Func<int, bool>> Answers = new()
    {
        ["In the end the player always keeps the game at hand"] = static _ => true,
        ["In the end the player always takes the other game"] = static _ => false,
        ["In the end the player keeps a game and then takes one"] = static question => question % 2 == 0,
        ["In the end the player takes a game and then keeps one"] = static question => question % 2 == 1,
    };

    public IEnumerable<string> Events =>
        _devices.Length == 0 ? Beginnings.Keys : _devices.SelectMany(device => GetEvents(device).Select(action => $"{device.Name} {action}"));

    public IEnumerable<string> Endings => _devices.Length == 0 ? [] : Answers.Keys;

    /// <summary>The names of devices, sessions, wins and payments don't matter.</summary>
    public string State => GetOrders([], _devices).Select(Describe).Min(StringComparer.Ordinal)!;

    private static IEnumerable<Device[]> GetOrders(Device[] first, Device[] remaining) => remaining.Length == 0
        ? [first]
        : remaining.SelectMany(next => GetOrders([.. first, next], [.. remaining.Where(device => device != next)]));

    private IEnumerable<string> GetEvents(Device device)
    {
        // A version can't read the files of a newer one.
        if (_copyCount == 0)
        {
            if (_backup is null)
                yield return "is backed up";

            foreach (var other in _devices.Where(other => other != device && other.Planner is null && other.Version >= device.Version))
                yield return $"gives its files to {other.Name}";
        }

        if (_accounts.Length > 1)
        {
            foreach (var other in _devices.Where(other => other != device && GetAccount(other) != GetAccount(device)))
                yield return $"gives its account file to {other.Name}";
        }

        if (device.Upload is not null)
        {
            yield return "gets no response";
            yield return "loses the connection";
            if (device.Planner is not null)
                yield return "gets the response";
        }

        if (device.Planner is not { } planner)
        {
            yield return "starts";
            yield return "starts offline";
            yield return "starts and is killed while loading";
            if (_progress.Count < MAX_PROGRESS)
                yield return "starts and is killed after a reward";

            if (device.Version.Equals(OldVersion))
                yield return "is updated";

            if (_copyCount == 0 && _backup is not null && device.Version >= _backup.Version)
                yield return "is restored";

            yield break;
        }

        yield return "stops";
        if (_progress.Count < MAX_PROGRESS)
        {
            yield return "wins";
            yield return "pays";
            if (_purchaseCount == 0)
                yield return "buys gems";
        }

        if (_nameCount < 2)
            yield return "gets another name";

        if (planner.NextStep != SyncStep.Read)
            yield return "is left open for a while";

        if (planner.NextStep == SyncStep.Read)
            yield return "reads the account";

        if (planner.NextStep == SyncStep.Upload && device.Upload is null)
        {
            yield return "uploads";
            yield return "begins an upload";
        }

        if (planner.CanTakeOver)
            yield return "switches";
        else if (planner.HasOtherGame)
        {
            yield return "keeps its game";
            yield return "takes the other game";
        }
    }

    /// <summary>All devices are online, and the player answers each question.</summary>
    private void PlayEnding(Func<int, bool> isKeeping)
    {
        Array.Fill(_accounts, _accounts[0]);
        foreach (var device in _devices)
        {
            device.Version = NewVersion;
            Start(device);
        }

        int questionCount = 0;
        for (int stepCount = 0; stepCount < MAX_STEPS;)
        {
            int lastStepCount = stepCount;
            foreach (var device in _devices)
            {
                device.Planner!.ExpectChanges();
                Read(device);
                for (; device.Planner.NextStep != SyncStep.None && stepCount < MAX_STEPS; stepCount++)
                    Settle(device, () => isKeeping(questionCount++));
            }

            if (questionCount > _devices.Length)
                throw new BrokenRuleException(ANSWERS_COUNT, $"{questionCount} questions");

            if (stepCount == lastStepCount)
            {
                CheckAgreement();
                return;
            }
        }

        throw new BrokenRuleException(ALL_AGREE, "They never stop changing it");
    }

    private void Settle(Device device, Func<bool> isKeeping)
    {
        switch (device.Planner!.NextStep)
        {
            case SyncStep.Read:
                Read(device);
                break;
            case SyncStep.Upload:
                Play(device, "uploads");
                Array.Fill(_accounts, GetAccount(device));
                break;
            case SyncStep.TakeOver:
                Switch(device);
                break;
            case SyncStep.Ask:
                Play(device, isKeeping() ? "keeps its game" : "takes the other game");
                break;
            default:
                throw new InvalidOperationException($"{device.Planner.NextStep}");
        }
    }

    private void CheckAgreement()
    {
        foreach (var device in _devices)
        {
            string? different = Array.Find(Device.AllSaves, save => device.Saves[save] != _devices[0].Saves[save]);
            if (different is not null)
                throw new BrokenRuleException(ALL_AGREE, $"{device.Name} has {Describe(device.Saves)}, but {_devices[0].Name} has {Describe(_devices[0].Saves)}");
        }
    }

    private string Describe(Device[] devices)
    {
        var text = new StringBuilder();
        var accounts = _accounts.Length == 1 ? _accounts : [.. devices.Select(device => GetAccount(device))];
        var games = new List<(GameHistory? History, IReadOnlyDictionary<string, string>? Saves)>();
        var times = new List<DateTime?>();
        foreach (var account in accounts)
        {
            games.Add((account.History, account.Saves));
            times.Add(account.LastChange);
            text.Append(account.Version.Minor);
        }

        foreach (var device in devices)
        {
            var (planner, upload) = (device.Planner, device.Upload);
            games.AddRange([
                (device.Game.History, device.Saves), (planner?.Account?.History, planner?.Account?.Saves), (upload?.History, device.UploadedSaves),
                (null, device.Game.IsTakingOver ? device.IncomingSaves : null)]);
            times.AddRange([planner?.Account?.LastChange, upload?.LastKnownChange]);
            text.Append(CultureInfo.InvariantCulture, $";{planner?.NextStep}{device.Game.HasMinorChanges}{device.Version.Minor}{upload?.Saves.Count}");
        }

        games.Add((_backup?.Game.History, _backup?.Saves));
        text.Append(CultureInfo.InvariantCulture, $";{_purchaseCount}{_nameCount}{_copyCount}\n");
        var ranks = times.Distinct().Order().ToList();
        times.ForEach(time => text.Append(ranks.IndexOf(time)));
        long firstUpload = games.DefaultIfEmpty().Min(static game => game.History?.UploadCount ?? long.MaxValue);
        foreach (var (history, saves) in games)
        {
            text.Append(CultureInfo.InvariantCulture, $"\n{history?.UploadCount - firstUpload}");
            foreach (string save in (string[])[Device.PROFILE, Device.PAID, Device.GRANTED])
                text.Append(' ').Append(saves?.GetValueOrDefault(save));
        }

        // A session consists of what it means to each game, in whatever order they were.
        var sessions = games.SelectMany(static game => game.History is { } history ? history.Progress.Keys.Concat(history.GivenUpProgress.Keys).Append(history.Uploader) : [])
            .Concat(devices.Select(static device => device.Game.Session)).Distinct();
        foreach (string session in sessions.Select(session => Describe(session, devices, games)).Order(StringComparer.Ordinal))
            text.Append('\n').Append(session);

        return text.ToString();
    }

    private string Describe(string session, Device[] devices, List<(GameHistory? History, IReadOnlyDictionary<string, string>? Saves)> games)
    {
        var text = new StringBuilder();
        foreach (var (history, _) in games)
        {
            text.Append(CultureInfo.InvariantCulture, $"{history?.GetProgress(session)}/{history?.GivenUpProgress.GetValueOrDefault(session)}");
            text.Append(history?.Uploader == session ? '!' : ' ');
        }

        foreach (var device in devices)
            text.Append(device.Planner is not null && device.Game.Session == session ? '+' : '-');

        for (int i = 0; i < _progress.Count; i++)
        {
            if (_progress[i].Session != session)
                continue;

            char item = (char)('a' + i);
            text.Append(CultureInfo.InvariantCulture, $" {_progress[i].Count}{_givenUp.Contains(item)}");
            foreach (var (_, saves) in games)
                text.Append(saves?.FirstOrDefault(save => save.Value.Contains(item)).Key?[0] ?? '-');
        }

        return text.ToString();
    }
}
