using System.Diagnostics.CodeAnalysis;
using Engine.Signals;

namespace Tesk.Adverts;

/// <summary>One format of one advert network. Its signals may come from any thread.</summary>
public interface IAd
{
    /// <summary>Whether an advert of the format covers the game now.</summary>
    bool IsVisible { get; }
}

/// <summary>Adverts that pay the player for watching them to the end. Watched and closed come in either order.</summary>
public interface IRewardedAds : IAd
{
    Signal<bool> OnLoadedChangeSignal { get; }

    /// <summary>With the place in the game for which the advert was shown.</summary>
    Signal<string, IAdInfo> OnWatchCompletedSignal { get; }

    Signal<string, IAdInfo, bool> OnVisibleChangeSignal { get; }

    Signal<string, IAdInfo> OnFailedToDisplaySignal { get; }

    Signal<string, IAdInfo> OnRevenuePaidSignal { get; }

    void Load(string? adUnitId = null);

    /// <returns>Whether the request was taken; how it goes on is told by the signals.</returns>
    bool ShowIfReady(string uniqueLocationID, string? adUnitId = null);

    bool IsLoaded(string? adUnitId = null);

    bool TryGetCurrentAdInfo([NotNullWhen(true)] out IAdInfo? info, string? adUnitId = null);
}

/// <summary>Videos that the player chooses to watch for a reward.</summary>
public interface IRewardedVideoAds : IRewardedAds;

/// <summary>Adverts that can stand in for a rewarded video, when none is loaded or when they earn more.</summary>
public interface IRewardedInterstitialAds : IRewardedAds;

/// <summary>Adverts over the whole window that pay nothing.</summary>
public interface IInterstitialAds : IAd
{
    Signal<bool> OnLoadedChangeSignal { get; }

    Signal<bool, IAdInfo> OnVisibleChangeSignal { get; }

    Signal<IAdInfo> OnFailedToDisplaySignal { get; }

    Signal<IAdInfo> OnRevenuePaidSignal { get; }

    void Load(string? adUnitId = null);

    bool ShowIfReady(string? adUnitId = null);

    void LoadAndShow(string? adTag = null);

    bool IsLoaded(string? adTag = null);

    bool TryGetCurrentAdInfo([NotNullWhen(true)] out IAdInfo? info, string? adUnitId = null);
}

/// <summary>Adverts that pop up for a named occasion and tell when they are closed; no source of this build has any.</summary>
public interface IPopupAds
{
    Signal<bool> OnLoadedChangeSignal { get; }

    Signal OnPopupClosedSignal { get; }

    void Load(string? adTag = null);

    bool ShowIfReady(string? source, string? adTag = null);

    void LoadAndShow(string? source, string? adTag = null);

    bool IsLoaded(string? adTag = null);
}

/// <summary>Adverts that greet a player who comes back to the game.</summary>
public interface IAppOpenAds : IAd
{
    Signal<bool> OnLoadedChangeSignal { get; }

    Signal<bool> OnVisibleChangeSignal { get; }

    Signal<IAdInfo> OnFailedToDisplaySignal { get; }

    bool ShowIfReady(string? adUnitId = null);

    void Load(string? adUnitId = null);

    bool IsLoaded(string? adUnitId = null);
}

/// <summary>Tasks of other companies that pay in currencies of the game.</summary>
public interface IOfferWallAds : IAd
{
    string? CurrentPlacementID { get; }

    Signal<bool> OnLoadedChangeSignal { get; }

    Signal<bool> OnVisibleChangeSignal { get; }

    /// <summary>With the wallet that remembers what has been paid out; null for the usual one.</summary>
    Signal<OfferWallCurrencyUpdate[], string?> OnOfferWallCurrencyChangeSignal { get; }

    bool IsLoaded();

    bool ShowIfReady(string? placementID);

    IPromise<OfferWallCurrencyUpdate[]> GetCurrencyUpdate();
}

/// <summary>Narrow strips at an edge of the window.</summary>
public interface IBannerAds
{
    bool IsSetToVisible { get; }

    Signal<bool> OnSetToVisibleChangeSignal { get; }

    Signal<IAdInfo> OnRevenuePaidSignal { get; }

    bool ShowIfReady(BannerPosition position, BannerSize size);

    void Hide(BannerPosition position);

    bool IsLoaded(BannerPosition position, BannerSize size);

    void Preload(BannerPosition position, BannerSize size);

    void DestroyBanner();
}
