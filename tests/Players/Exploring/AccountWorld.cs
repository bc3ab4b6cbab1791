using Newtonsoft.Json;
using Tesk.GameServices.CloudSave;
using Tesk.GameServices.CloudSave.Data;
using Version = Tesk.Core.Utils.Version;

namespace Players.Exploring;

/// <summary>
/// A player with several devices. The game's own <see cref="SyncPlanner"/> decides what each of them does, and this world only lets it happen, as
/// well as everything else that can come in between.
/// </summary>
public sealed partial class AccountWorld : IExploredWorld
{
    private const string NOTHING_IS_LOST = "Nothing is lost without a question";
    private const string GAMES_ARE_COMPLETE = "No game is a mixture of two";
    private const string QUESTIONS_HAVE_A_REASON = "No question if one game has everything that the other one has";
    private const string HISTORY_IS_TRUE = "The history lists exactly what was won and spent";
    private const string ALL_AGREE = "In the end, all devices have the same game";
    private const string ANSWERS_COUNT = "Nobody is asked more often than they have devices";

    private const int MAX_PROGRESS = 4;

    private static readonly Version OldVersion = new(1, 0);
    private static readonly Version NewVersion = new(1, 1);

    /// <summary>The version on each device, and how many copies of the account there are. On a drive that is slow, each device has its own.</summary>
    private static readonly Dictionary<string, (Version[] Versions, int Accounts)> Beginnings = new()
    {
        ["Two devices share a server"] = ([OldVersion, OldVersion], 1),
        ["Two devices share a slow drive"] = ([OldVersion, OldVersion], 2),
        ["Three devices share a server"] = ([OldVersion, OldVersion, OldVersion], 1),
        ["One of two devices was updated"] = ([NewVersion, OldVersion], 1),
    };

    private Device[] _devices = [];
    private AccountGame[] _accounts = [];

    /// <summary>The history of each win and each payment: the session, and its count there.</summary>
    private readonly List<(string Session, long Count)> _progress = [];

    /// <summary>What the player has given up with an answer, or by restoring a backup.</summary>
    private readonly HashSet<char> _givenUp = [];

    private DateTime _time = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    private Device? _backup;
    private int _purchaseCount;
    private int _nameCount;
    private int _copyCount;

    public void Dispose()
    {
    }

    public void Play(string name)
    {
        if (Beginnings.TryGetValue(name, out var beginning))
        {
            var empty = new AccountGame(new Dictionary<string, string>(), new GameHistory(), default, "account", default);
            _devices = [.. beginning.Versions.Select(static (version, index) => new Device((char)('A' + index)) { Version = version })];
            _accounts = [.. Enumerable.Repeat(empty, beginning.Accounts)];
            Array.ForEach(_devices, device => Start(device));
        }
        else if (Array.Find(_devices, device => name.StartsWith(device.Name)) is { } device)
        {
            Play(device, name[2..]);
            Check();
        }
        else
        {
            PlayEnding(Answers[name]);
        }
    }

    private void Play(Device device, string name)
    {
        var (action, other) = name.Split(" to ") is [var first, var target] ? (first, Array.Find(_devices, candidate => candidate.Name == target[0])) : (name, null);
        switch (action)
        {
            case "starts":
                Start(device);
                break;
            case "starts offline":
                Start(device, isOnline: false);
                break;
            case "starts and is killed while loading":
                Start(device, isKilled: true);
                break;
            case "starts and is killed after a reward":
                Start(device, isKilled: true, hasReward: true);
                break;
            case "stops":
                device.Planner = null;
                break;
            case "wins":
                AddProgress(device, Device.TOWERS);
                break;
            case "pays":
                AddProgress(device, device.Version.Equals(OldVersion) ? Device.MONEY : Device.SKILLS);
                break;
            case "buys gems":
                device.Saves[Device.PAID] += ++_purchaseCount;
                AddProgress(device, Device.MONEY);
                GrantPurchases(device);
                break;
            case "gets another name":
                device.Saves[Device.PROFILE] = $"{++_nameCount}";
                device.Game.RecordMinorChange();
                break;
            case "is left open for a while":
                device.Planner!.ExpectChanges();
                break;
            case "reads the account":
                Read(device);
                break;
            case "uploads":
                StartUpload(device);
                EndUpload(device, arrives: true, responds: true);
                break;
            case "begins an upload":
                StartUpload(device);
                break;
            case "gets the response":
                EndUpload(device, arrives: true, responds: true);
                break;
            case "gets no response":
                EndUpload(device, arrives: true, responds: false);
                break;
            case "loses the connection":
                EndUpload(device, arrives: false, responds: false);
                break;
            case "switches":
                Switch(device);
                break;
            case "keeps its game":
                GiveUp(device.Planner!.Account!.Saves, device.Saves);
                device.Planner.Keep();
                MergePurchases(device);
                break;
            case "takes the other game":
                GiveUp(device.Saves, device.Planner!.Account!.Saves);
                Switch(device);
                break;
            case "is updated":
                device.Version = NewVersion;
                break;
            case "is backed up":
                _backup = new Device(device.Name) { Version = device.Version, Game = Copy(device.Game), Saves = new Dictionary<string, string>(device.Saves) };
                break;
            case "is restored":
                Overwrite(device, _backup!);
                break;
            case "gives its files":
                Overwrite(other!, device);
                break;
            case "gives its account file":
                _accounts[Array.IndexOf(_devices, other)] = GetAccount(device);
                break;
            default:
                throw new ArgumentException($"Unknown event '{name}'.");
        }
    }

    /// <summary>A restarted game only knows what it has saved, and counts as a new session.</summary>
    private static CloudSaveSO Copy(CloudSaveSO game) => JsonConvert.DeserializeObject<CloudSaveSO>(JsonConvert.SerializeObject(game))!;

    private static HashSet<char> GetProgress(IReadOnlyDictionary<string, string> saves) =>
        [.. new[] { Device.TOWERS, Device.MONEY, Device.SKILLS }.SelectMany(save => saves.GetValueOrDefault(save, ""))];

    private ref AccountGame GetAccount(Device device) => ref _accounts[_accounts.Length == 1 ? 0 : Array.IndexOf(_devices, device)];

    private void Start(Device device, bool isOnline = true, bool isKilled = false, bool hasReward = false)
    {
        device.Game = Copy(device.Game);
        device.Upload = null;
        var planner = device.Planner = new SyncPlanner(device.Game, device.Version);
        if (isOnline)
            Read(device);

        var before = GetProgress(device.Saves);
        if (planner.CanTakeOver)
            TakeOver(device);

        // The wallet loads much later than the towers.
        foreach (string save in isKilled ? [Device.TOWERS] : device.KnownSaves)
        {
            if (device.Game.TryTakeIncomingSave(save, out string? text))
                device.Saves[save] = save == Device.PAID ? Merge(device.Saves[save], text) : text;
        }

        if (hasReward)
            AddProgress(device, Device.TOWERS);

        if (isKilled)
        {
            device.Planner = null;
            return;
        }

        device.IncomingSaves = null;
        device.Game.FinishTakeover();
        CheckLoss(before, GetProgress(device.Saves), $"{device.Name} starts");
        GrantPurchases(device);
    }

    /// <summary>Restarts with the other game. The account may not respond then.</summary>
    private void Switch(Device device)
    {
        TakeOver(device);
        Start(device, isOnline: false);
    }

    private static void TakeOver(Device device)
    {
        device.IncomingSaves = device.Planner!.Account!.Saves;
        device.Planner.TakeOver();
    }

    private void Read(Device device)
    {
        var planner = device.Planner!;
        planner.OnRead(GetAccount(device));
        if (planner.NextStep is SyncStep.None or SyncStep.Upload)
            MergePurchases(device);

        if (planner.NextStep != SyncStep.Ask)
            return;

        var (here, there) = (GetProgress(device.Saves), GetProgress(planner.Account!.Saves));
        if (here.IsSubsetOf(there) || there.IsSubsetOf(here))
            throw new BrokenRuleException(QUESTIONS_HAVE_A_REASON, $"{device.Name} has {Describe(here)}, the account has {Describe(there)}");
    }

    private static void StartUpload(Device device)
    {
        device.UploadedSaves = device.KnownSaves.ToDictionary(static save => save, save => device.Saves[save]);
        device.Upload = device.Planner!.StartUpload(device.UploadedSaves);
    }

    private void EndUpload(Device device, bool arrives, bool responds)
    {
        var upload = device.Upload!;
        device.Upload = null;
        ref var account = ref GetAccount(device);
        bool isAccepted = arrives && account.LastChange == upload.LastKnownChange;
        if (isAccepted)
        {
            var saves = new Dictionary<string, string>(account.Saves);
            foreach (var (id, text) in upload.Saves)
                saves[id] = text;

            if (!device.UploadedSaves!.All(save => saves[save.Key] == save.Value))
                throw new BrokenRuleException(GAMES_ARE_COMPLETE, $"{device.Name} has {Describe(device.UploadedSaves!)}, the account gets {Describe(saves)}");

            CheckLoss(GetProgress(account.Saves), GetProgress(saves), $"{device.Name} uploads");
            account = account with { Saves = saves, History = upload.History, LastChange = _time = _time.AddSeconds(1), Version = upload.Version };
        }

        if (isAccepted && responds)
            device.Planner!.OnUploaded(upload, account.LastChange);
        else
            device.Planner?.OnUploadFailed();
    }

    private void AddProgress(Device device, string save)
    {
        device.Saves[save] += (char)('a' + _progress.Count);
        device.Game.RecordProgress();
        _progress.Add((device.Game.Session, device.Game.History.GetProgress(device.Game.Session)));
    }

    private static void MergePurchases(Device device)
    {
        string known = device.Planner!.Account!.Saves.GetValueOrDefault(Device.PAID, "");
        device.Saves[Device.PAID] = Merge(device.Saves[Device.PAID], known);
        if (device.Saves[Device.PAID] != known)
            device.Planner.RequestUpload();

        GrantPurchases(device);
    }

    /// <summary>Each device does that by itself, so it is no progress.</summary>
    private static void GrantPurchases(Device device) => device.Saves[Device.GRANTED] = Merge(device.Saves[Device.GRANTED], device.Saves[Device.PAID]);

    private static string Merge(string first, string second) => string.Concat(first.Union(second).Order());

    private void Overwrite(Device device, Device source)
    {
        _copyCount++;
        GiveUp(device.Saves, source.Saves);
        (device.Game, device.Saves) = (Copy(source.Game), new Dictionary<string, string>(source.Saves));
    }

    private void GiveUp(IReadOnlyDictionary<string, string> game, IReadOnlyDictionary<string, string> other) =>
        _givenUp.UnionWith(GetProgress(game).Except(GetProgress(other)));

    private void CheckLoss(HashSet<char> before, HashSet<char> after, string action)
    {
        char[] lost = [.. before.Except(after).Except(_givenUp)];
        if (lost.Length > 0)
            throw new BrokenRuleException(NOTHING_IS_LOST, $"{action}, and {Describe(lost)} of {Describe(before)} is gone");
    }

    private void Check()
    {
        foreach (var device in _devices.Where(static device => !device.Game.IsTakingOver))
            CheckHistory(device.Game.History, device.Saves, $"{device.Name}");

        foreach (var account in _accounts)
            CheckHistory(account.History, account.Saves, "the account");
    }

    private void CheckHistory(GameHistory history, IReadOnlyDictionary<string, string> saves, string owner)
    {
        var known = Enumerable.Range(0, _progress.Count).Where(i => history.GetProgress(_progress[i].Session) >= _progress[i].Count).Select(static i => (char)('a' + i));
        if (!GetProgress(saves).SetEquals(known))
            throw new BrokenRuleException(HISTORY_IS_TRUE, $"{owner} has {Describe(saves)}, but its history says {Describe(known)}");
    }

    private static string Describe(IEnumerable<char> progress) => progress.Any() ? string.Concat(progress.Order()) : "nothing";

    private static string Describe(IReadOnlyDictionary<string, string> saves) => string.Join(' ', saves.Select(static save => $"{save.Key}:{save.Value}"));

    private sealed class Device(char name)
    {
        public const string TOWERS = "towers";
        public const string MONEY = "money";
        public const string GRANTED = "granted";
        public const string PROFILE = "profile";
        public const string PAID = "paid";

        /// <summary>The old version doesn't have this one.</summary>
        public const string SKILLS = "skills";

        public static readonly string[] AllSaves = [TOWERS, PROFILE, PAID, MONEY, GRANTED, SKILLS];

        public char Name => name;

        public CloudSaveSO Game { get; set; } = new();

        public Dictionary<string, string> Saves { get; set; } = AllSaves.ToDictionary(static save => save, static _ => "");

        public required Version Version { get; set; }

        public IEnumerable<string> KnownSaves => Version.Equals(OldVersion) ? AllSaves.SkipLast(1) : AllSaves;

        /// <summary>Null while the game is closed.</summary>
        public SyncPlanner? Planner { get; set; }

        /// <summary>Null if none is on its way.</summary>
        public GameUpload? Upload { get; set; }

        public IReadOnlyDictionary<string, string>? UploadedSaves { get; set; }

        /// <summary>Null unless the game was killed while it loaded those of another device.</summary>
        public IReadOnlyDictionary<string, string>? IncomingSaves { get; set; }
    }
}
