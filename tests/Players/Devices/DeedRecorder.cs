using Engine.Assets;
using Engine.Objects;
using Entities.Economy;
using Entities.Leaderboards.Saving;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Pockets;

namespace Players.Devices;

/// <summary>
/// Leaves a mark in the game for each deed of the player, at the very moment, and records what it changes in the wallet. So the marks in
/// one save tell what has to be in the others.
/// </summary>
internal sealed class DeedRecorder : IDisposable
{
    /// <summary>A leaderboard that doesn't exist. Its entry follows the player to other computers, but isn't progress.</summary>
    private const string DIARY = "deeds";

    /// <summary>
    /// The amounts of gems that are sold, and twice as much for the first purchase. They get no mark, as the game may deliver them again.
    /// </summary>
    private static readonly long[] GemPacks = [80, 160, 450, 900, 1000, 2000, 2200, 4400];

    private readonly string _computer;
    private readonly Dictionary<ABaseCurrencyDefinition, long> _balances = [];
    private int _automaticChanges;

    /// <param name="computer">Its name, for the marks of automatic changes.</param>
    public DeedRecorder(string computer)
    {
        _computer = computer;
        GameLoop.Started += OnLoopStarted;
    }

    /// <summary>The changes since the last report, by mark.</summary>
    public Dictionary<string, WalletChange> Changes { get; } = [];

    /// <summary>The mark of what the player is doing. Empty for changes that the game makes on its own.</summary>
    public string CurrentMark { get; set; } = "";

    private static LeaderboardData Diary => Assets.Load<OnlineLeaderboardsDataVariable>("saves/leaderboards").GetValue().GetOrCreateData(DIARY);

    public static string[] ReadMarks() => Diary.Version?.Split(' ') ?? [];

    public static void AddMark(string mark)
    {
        if (!ReadMarks().Contains(mark))
            Diary.SetVersion($"{Diary.Version} {mark}".Trim());
    }

    public static long GetBalance(ABaseCurrencyDefinition currency) =>
        AGame.Require<ICurrencyManager>().GetCurrencyPocket(currency)!.CurrencyAmount.GetValue<long>();

    public void Dispose() => GameLoop.Started -= OnLoopStarted;

    /// <summary>Also listens to a game that restarts on its own.</summary>
    private void OnLoopStarted(GameLoop loop) => AGame.GameBootingStarted.AddListener(() => AGame.AddOnServiceCallback<ICurrencyManager>(wallet =>
    {
        foreach (var currency in new[] { CurrencyGlobalData.SoftCurrency, CurrencyGlobalData.Gems })
            _balances[currency] = GetBalance(currency);

        wallet.SignalOnCurrencyChange.AddListener((pocket, _) => Record(pocket));
    }));

    private void Record(ACurrencyPocket pocket)
    {
        if (!_balances.TryGetValue(pocket.Definition, out long before))
            return;

        long change = (_balances[pocket.Definition] = pocket.CurrencyAmount.GetValue<long>()) - before;
        bool isGems = pocket.Definition == CurrencyGlobalData.Gems;
        if (change == 0 || (isGems && GemPacks.Contains(change)))
            return;

        string mark = CurrentMark.Length > 0 ? CurrentMark : $"{_computer}{++_automaticChanges}";
        AddMark(mark);
        var sum = Changes.GetValueOrDefault(mark) ?? new WalletChange(0, 0);
        Changes[mark] = isGems ? sum with { Gems = sum.Gems + change } : sum with { Coins = sum.Coins + change };
    }
}
