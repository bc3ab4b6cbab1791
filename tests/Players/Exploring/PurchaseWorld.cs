using Engine.Assets;
using Engine.Frames;
using Entities.Offers;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;
using Tesk.Saving;
using Tesk.View.Windows;
using Testing;

namespace Players.Exploring;

/// <summary>
/// The whole game, for all that can happen to a purchase: its payment is late, lost or reported twice, the power fails, the disk is full,
/// something that follows it fails, or the player has bought the same in another game.
/// </summary>
public sealed partial class PurchaseWorld : IExploredWorld
{
    public const string ENDING = "everything comes to rest";

    private static readonly Lazy<Beginning> Beginnings = new(PrepareBeginning);

    private readonly ScriptedStore _store = new();
    private readonly GameSession _game;

    /// <summary>When the store responds to the orders that it is slow with.</summary>
    private readonly Dictionary<string, DateTime> _slowResponses = [];

    /// <summary>What fails on purpose until the next start.</summary>
    private readonly SortedSet<string> _failures = [];

    /// <summary>Whether the store has something to report at the next start.</summary>
    private bool _isReportMissing;

    private bool _hasBrokenAnything;
    private int _foreignPurchaseCount;
    private bool _hasChangedGame;
    private bool _haveDaysPassed;

    public PurchaseWorld()
    {
        _game = new GameSession(startTime: Beginnings.Value.Time, files: Beginnings.Value.Files);
        Settle();
    }

    public IEnumerable<string> Events => AllEvents.Keys.Where(IsPossible);

    public IEnumerable<string> Endings => [ENDING];

    /// <summary>Purchases of the same product are all alike, so it doesn't contain their ids.</summary>
    public string State
    {
        get
        {
            _ = _game.Loop;
            var service = (IAPManager)AGame.Require<IPurchasingManager>();
            var store = ReadStore();
            var now = Clock.UtcNow;
            string[] products = [.. StoreCatalog.Instance._Products.Select(static product => product.ID)];
            return string.Join('\n', [
                $"open {Join(store.Open.Select(static purchase => purchase.ProductID))}",
                $"deferred {Join(store.Deferred.Select(purchase => $"{purchase.ProductID} {purchase.PaidAt <= now.Ticks}"))}",
                $"kept {Join(store.Kept.Select(static purchase => purchase.ProductID))}",
                $"play money {store.Purse.Balance}",
                $"slow {Join(_slowResponses.Where(slow => slow.Value > now).Select(slow => $"{slow.Key} {(int)(slow.Value - now).TotalMinutes}"))}",
                $"paid {Join(PaidPurchases.Select(static purchase => $"{purchase.Value} {History.IsGranted(purchase.Key)}"))}",
                $"in progress {service.CurrentPurchaseID}, restoring {service.RestoringTransactions}",
                $"expected {Join(products.Where(service.IsProductDeferred))}",
                $"shown {Join(products.Where(static product => LocalOfferManager.Current!.TryGetOngoingOfferPurchase<IOffer>(product, out _)))}",
                $"belongings {Belongings.Read()}",
                $"bought {Join(Offers.Select(static offer => $"{offer} {GetCount(offer)}"))}",
                $"unsaved files {SavingManager.Instance.DataStorages.Count(static file => file.IsPending)}, full disk {_game.IsDiskFull}",
                $"failing {Join(_failures)}",
                $"run {_game.Levels.IsLevelPlaying}, other game {_hasChangedGame}",
                $"later {_haveDaysPassed}, sale {GetProvider("pack-launch").GetCurrentBaseOffer()?.OfferID}",
                $"windows {Join(AGame.Require<WindowManager>().OpenedWindows.Select(static window => window.WindowController?.GetType().Name))}",
            ]);
        }
    }

    /// <summary>The product of each purchase by its id.</summary>
    private static IReadOnlyDictionary<string, string> PaidPurchases => Assets.Load<PaidPurchasesVariable>("saves/paid-purchases").GetValue().Products;

    private static PurchasingHistorySaveData History => Assets.Load<PurchasingHistorySaveVariable>("saves/purchases").GetValue();

    public void Play(string name)
    {
        _ = _game.Loop;
        if (name == ENDING)
            ComeToRest();
        else
            AllEvents[name](this);
    }

    public void Dispose()
    {
        _game.Dispose();
        _store.Dispose();
    }

    private static string Join(IEnumerable<string?> items) => string.Join(", ", items.Order(StringComparer.Ordinal));

    private LocalStoreSave ReadStore() =>
        JsonDataStorageUtils.Deserialize<LocalStoreSave>(FileInUse.ReadText(Path.Combine(_game.SaveFolder, STORE_FILE)))!;
}
