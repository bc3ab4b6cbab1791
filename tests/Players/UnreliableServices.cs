using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using Engine.Frames;
using Engine.Objects;
using Engine.Signals;
using Entities.Leaderboards;
using Entities.Leaderboards.Data;
using Entities.Leaderboards.Providers;
using Tesk.Adverts;
using Tesk.Adverts.Mock;
using Tesk.Analytics;
using Tesk.Purchasing.Stores;
using Tesk.RemoteConfig;
using Tesk.Vantrel;

namespace Players;

/// <summary>The game's own store. If a response gets lost, what the player has paid for stays open until the next start.</summary>
internal sealed class UnreliableStore(UnreliableService service) : ACustomPurchasingSubModule, IDeferringStore, IRestoringStore, IStoreCallback
{
    private LocalStore _store = null!;
    private IStoreCallback _game = null!;

    public override void Configure(StoreBinder binder)
    {
        _store = (LocalStore)binder.Find(LocalStore.NAME)!;
        binder.RegisterStore(LocalStore.NAME, this);
    }

    public void Initialize(IStoreCallback callback)
    {
        _game = callback;
        _store.Initialize(this);
    }

    public void RetrieveProducts(IReadOnlyList<ProductDefinition> products) => _store.RetrieveProducts(products);

    public void Purchase(ProductDefinition product, string developerPayload) => _store.Purchase(product, developerPayload);

    public void FinishTransaction(ProductDefinition product, string? transactionID) => _store.FinishTransaction(product, transactionID);

    public bool IsDeferred(string productID) => _store.IsDeferred(productID);

    public void RestoreTransactions(Action<bool, string?> onCompleted) =>
        _store.RestoreTransactions((success, message) => Respond(() => onCompleted(success, message), () => onCompleted(false, UnreliableService.MESSAGE)));

    public void OnSetupFailed(InitializationFailureReason reason, string? message) => _game.OnSetupFailed(reason, message);

    public void OnProductsRetrieved(IReadOnlyList<ProductDescription> products) => Respond(
        () => _game.OnProductsRetrieved(products), () => _game.OnSetupFailed(InitializationFailureReason.PurchasingUnavailable, UnreliableService.MESSAGE));

    public void OnPurchaseSucceeded(string productID, string? receipt, string? transactionID) => Respond(
        () => _game.OnPurchaseSucceeded(productID, receipt, transactionID),
        () => _game.OnPurchaseFailed(new PurchaseFailureDescription(productID, PurchaseFailureReason.Unknown, UnreliableService.MESSAGE)));

    public void OnPurchaseFailed(PurchaseFailureDescription failure) => Respond(() => _game.OnPurchaseFailed(failure), () => _game.OnPurchaseFailed(failure));

    public void OnPurchaseDeferred(string productID) => _game.OnPurchaseDeferred(productID);

    private async void Respond(Action onSuccess, Action onFailure)
    {
        // Without a fault, the store responds as usual: in the same frame.
        var response = service.WaitForResponse();
        if (!response.IsCompleted)
            await Wait.Until(() => response.IsCompleted);

        (response.Exception is null ? onSuccess : onFailure)();
    }
}

/// <summary>An ad network that only promises videos while it is down.</summary>
internal sealed class UnreliableAdverts(UnreliableService service) : AAdverts
{
    public static UnreliableAdverts AddTo(SceneObject parent, UnreliableService service)
    {
        var source = new SceneObject("Unreliable", parent);
        source.Add(new Videos(service));
        return source.Add(new UnreliableAdverts(service) { _SetKeepAcrossScenes = false });
    }

    public override Task Load(Action<float>? progressCallback = null) => service.WaitForResponse();

    private sealed class Videos(UnreliableService service) : Component, IRewardedVideoAds
    {
        private readonly MockAdsInfo _info = MockAdsInfo.CreateRewardedVideoInfo("unreliable");

        public bool IsVisible { get; private set; }

        public Signal<bool> OnLoadedChangeSignal { get; } = new();

        public Signal<string, IAdInfo> OnWatchCompletedSignal { get; } = new();

        public Signal<string, IAdInfo, bool> OnVisibleChangeSignal { get; } = new();

        public Signal<string, IAdInfo> OnFailedToDisplaySignal { get; } = new();

        public Signal<string, IAdInfo> OnRevenuePaidSignal { get; } = new();

        public bool IsLoaded(string? adUnitId = null) => service.Fault != ServiceFault.None && !IsVisible;

        public void Load(string? adUnitId = null)
        {
        }

        public bool TryGetCurrentAdInfo([NotNullWhen(true)] out IAdInfo? info, string? adUnitId = null) => (info = IsLoaded() ? _info : null) is not null;

        public bool ShowIfReady(string uniqueLocationID, string? adUnitId = null)
        {
            if (IsLoaded())
                Show(uniqueLocationID).Forget(nameof(UnreliableAdverts));

            return IsLoaded();
        }

        private async Task Show(string location)
        {
            try
            {
                await service.WaitForResponse();
            }
            catch (Exception)
            {
                OnFailedToDisplaySignal.Dispatch(location, _info);
                return;
            }

            SetVisible(true);
            await Wait.Seconds(AMockAds.DURATION, unscaled: true, LifetimeToken);
            OnWatchCompletedSignal.Dispatch(location, _info);
            SetVisible(false);

            void SetVisible(bool isVisible)
            {
                IsVisible = isVisible;
                OnVisibleChangeSignal.Dispatch(location, _info, isVisible);
            }
        }
    }
}

internal sealed class UnreliableConfig(UnreliableService service) : IRemoteConfigClient
{
    public IEnumerable<string> Keys => [];

    public Task Fetch(bool isForced) => service.WaitForResponse();

    public Task<bool> Activate() => Task.FromResult(true);

    public string GetText(string key) => "";
}

internal sealed class UnreliableAnalytics(UnreliableService service) : AAnalyticsImplementation
{
    private AvailabilityState _state;

    public override AvailabilityState Availability => _state;

    public override IEnumerator Initialize()
    {
        var response = service.WaitForResponse();
        yield return new WaitUntil(() => response.IsCompleted);
        _state = response.Exception is null ? AvailabilityState.Initialized : AvailabilityState.Failed;
        AvailabilityStateChangeSignal.Dispatch(_state);
    }

    public override void LogEvent(string eventName) => Send();

    public override void LogEvent(string eventName, IEnumerable<AnalyticsParameter> parameters) => Send();

    public override void SetUserProperty(string name, string? value) => Send();

    public override void SetUserId(string id) => Send();

    public override void SetCurrentScreen(string screenName, string screenClass) => Send();

    private void Send()
    {
        if (service.Fault == ServiceFault.Fails)
            throw new HttpRequestException(UnreliableService.MESSAGE);
    }
}

internal sealed class UnreliableNetwork(UnreliableService service) : HttpMessageHandler
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        try
        {
            await service.WaitForResponse();
        }
        catch (Exception exception)
        {
            throw new HttpRequestException(exception.Message);
        }

        return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent([]) };
    }
}

/// <summary>The portal with trial gold.</summary>
internal sealed class UnreliablePortal(UnreliableService service) : IVantrelPortal
{
    private LocalVantrelPortal Portal => field ??= new LocalVantrelPortal(RoutinesHost.Instance.ShutdownToken);

    public Action<bool>? LoginResult { get => Portal.LoginResult; set => Portal.LoginResult = value; }

    public Action<string, string>? PaymentResult { get => Portal.PaymentResult; set => Portal.PaymentResult = value; }

    public int UserID => Portal.UserID;

    public string Token => Portal.Token;

    public void SignIn(bool canPrompt) => Portal.SignIn(canPrompt);

    public Task<PortalResponse> Handshake() => Delay(Portal.Handshake);

    public Task<PortalResponse> CreatePayment(PaymentItem item) => Delay(() => Portal.CreatePayment(item));

    public Task<PortalResponse> ConfirmPayment(string paymentID) => Delay(() => Portal.ConfirmPayment(paymentID));

    public void TrackPayment(string paymentID) => Portal.TrackPayment(paymentID);

    public void OpenTopUp(bool isWallet = false) => Portal.OpenTopUp(isWallet);

    private async Task<PortalResponse> Delay(Func<Task<PortalResponse>> call)
    {
        // The portal may have done what it was asked for even if its response gets lost.
        var response = await call();
        await service.WaitForResponse();
        return response;
    }
}

/// <summary>Delays the responses of another leaderboard.</summary>
internal sealed class UnreliableLeaderboard : ALeaderboardProvider
{
    private readonly ALeaderboardProvider _provider;
    private readonly UnreliableService _service;

    public UnreliableLeaderboard(ALeaderboardProvider provider, UnreliableService service)
    {
        (_provider, _service) = (provider, service);
        provider.VersionsChanged.AddListener(VersionsChanged.Dispatch);
    }

    public override IEnumerable<Type> GetDependencies() => _provider.GetDependencies();

    public override void Initialize(string leaderboardId, LeaderboardsManager manager)
    {
        base.Initialize(leaderboardId, manager);
        _provider.Initialize(leaderboardId, manager);
    }

    public override void Dispose() => _provider.Dispose();

    public override Task<LeaderboardEntry?> GetPlayerScore(string playerId) => Delay(() => _provider.GetPlayerScore(playerId));

    public override Task<LeaderboardEntry?> GetPlayerVersionScore(string playerId, string versionId) =>
        Delay(() => _provider.GetPlayerVersionScore(playerId, versionId));

    public override Task<LeaderboardEntry?> TrySetScoreForPlayer(string playerId, double score, LeaderboardMetadata metadata) =>
        Delay(() => _provider.TrySetScoreForPlayer(playerId, score, metadata));

    public override Task<List<LeaderboardEntry>?> GetTopScores(int count, int offset) => Delay(() => _provider.GetTopScores(count, offset));

    public override Task<List<LeaderboardEntry>?> GetTopVersionScores(int count, string versionId, int offset) =>
        Delay(() => _provider.GetTopVersionScores(count, versionId, offset));

    public override Task<List<LeaderboardEntry>?> GetScoresAroundPlayer(string playerId, int count) =>
        Delay(() => _provider.GetScoresAroundPlayer(playerId, count));

    public override Task<List<LeaderboardEntry>?> GetVersionScoresAroundPlayer(string playerId, string versionId, int count) =>
        Delay(() => _provider.GetVersionScoresAroundPlayer(playerId, versionId, count));

    public override Task<List<LeaderboardVersion>?> GetVersions(int limit) => Delay(() => _provider.GetVersions(limit));

    private async Task<T> Delay<T>(Func<Task<T>> call)
    {
        await _service.WaitForResponse();
        return await call();
    }
}
