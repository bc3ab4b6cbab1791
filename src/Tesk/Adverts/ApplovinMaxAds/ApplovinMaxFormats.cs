using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;

namespace Tesk.Adverts.ApplovinMaxAds;

/// <summary>The settings of one format. Its unit id has no value of its own.</summary>
public abstract class AApplovinMaxFormat : Component
{
    public string? _ADUnitId;
    public string? _AndroidIdObsolete;
    public string? _IosIdObsolete;

    public string? ADUnitId => _ADUnitId;
}

/// <summary>When the network fetches the videos that pay the player.</summary>
public class ApplovinMaxRewardedVideoAds : AApplovinMaxFormat
{
    public const float CONFIRMATION_WAIT_TIME = .25f;

    public float _InitDelay;
    public bool _AutoLoad = true;
    public bool _TryLoadOnFailedShowRequest = true;
}

/// <summary>When the network fetches the adverts over the whole window that pay the player nothing.</summary>
public class ApplovinMaxInterstitialAds : AApplovinMaxFormat
{
    public int _InitDelay;
    public bool _AutoLoad = true;
    public bool _TryLoadOnFailedShowRequest = true;
    public bool _ReloadProtection = true;
}

/// <summary>When the network fetches the adverts that greet a player who comes back.</summary>
public sealed class ApplovinMaxAppOpenAds : AApplovinMaxFormat
{
    public float _InitDelay;
    public bool _AutoLoad = true;
    public bool _TryLoadOnFailedShowRequest = true;
    public bool _ReloadProtection = true;
}

/// <summary>Where the network's strips hang, whether they fit themselves to the screen, and what is behind them.</summary>
public sealed class ApplovinMaxBannerAds : AApplovinMaxFormat
{
    public bool _AdaptiveBanners = true;
    public bool _AutoRefresh = true;
    public BannerPosition _DefaultBannerPosition = BannerPosition.Bottom;
    public Color _BackgroundColor = Color.Black;
}

/// <summary>Built on the interstitials of the network.</summary>
public class ApplovinMaxRewardedInterstitial : Component
{
    public ApplovinMaxInterstitialAds? _ApplovinMaxInterstitialAds;
}

public sealed class ApplovinMaxWithMeticaRewardedVideoAds : ApplovinMaxRewardedVideoAds;

public sealed class ApplovinMaxWithMeticaInterstitialAds : ApplovinMaxInterstitialAds;

public sealed class ApplovinMaxWithMeticaRewardedInterstitial : ApplovinMaxRewardedInterstitial;

/// <summary>The network's names of the game's adverts, a set for each kind of device; only the first set counts here.</summary>
public sealed class ApplovinMaxGlobalData : DataAsset
{
    public ApplovinMaxPlatformUnitIDs _Android = new();
    public ApplovinMaxPlatformUnitIDs _Ios = new();

    public ApplovinMaxPlatformUnitIDs CurrentPlatformUnitIDs => _Android;
}

/// <summary>The network's names of the game's adverts, one for each format.</summary>
public sealed class ApplovinMaxPlatformUnitIDs
{
    public string _RewardedAds = "";
    public string _InterstitialAds = "";
    public string _AppOpenAds = "";
    public string _BannerAds = "";

    public string RewardedAds => _RewardedAds;

    public string InterstitialAds => _InterstitialAds;

    public string AppOpenAds => _AppOpenAds;

    public string BannerAds => _BannerAds;

    public void CopyFrom(ApplovinMaxPlatformUnitIDs other) =>
        (_RewardedAds, _InterstitialAds, _AppOpenAds, _BannerAds) = (other._RewardedAds, other._InterstitialAds, other._AppOpenAds, other._BannerAds);
}
