using Engine.Objects;

namespace Tesk.Adverts.IronSourceAds;

/// <summary>An outside network that hands on the adverts of others and knows the game by one key for each platform.</summary>
public sealed class IronSourceAdverts : ANetworkAdverts
{
    public bool _LoadIdsFromSettings = true;

    // Settings without a value of their own.
    public string _AndroidAppKey = "";
    public string _IOSAppKey = "";
    public bool _InitializeOnStart;
    public bool _ShouldTrackNetworkState;

    protected override string MissingLibrary => "[IronSourceAdverts] Ads are disabled, use \"USE_IRONSOURCE_ADS\" define to enable";

    public void Initialize() => SayUnavailable();

    public void ShowMediationDebugger() => SayUnavailable();

    public void ValidateIntegration() => SayUnavailable();

    public void SetConsent(bool consent) => SayUnavailable();

    protected override void OnStart()
    {
        if (_InitializeOnStart)
            Initialize();
    }
}

/// <summary>How late the network begins to fetch the videos that pay the player.</summary>
public sealed class IronSourceRewardedVideoAds : Component
{
    public const float CONFIRMATION_WAIT_TIME = .5f;

    public float _InitDelay;
}

/// <summary>Whether the network fetches its adverts over the whole window ahead, after each one shown and after a miss.</summary>
public sealed class IronSourceInterstitialAds : Component
{
    public bool _AutoPreload = true;
    public int _AutoPreloadDelay;
    public bool _TryLoadOnFailedShowRequest = true;
    public bool _ReloadAfterShown = true;
}

public sealed class IronSourceBannerAds : Component;

/// <summary>How the game hears what the network's paid tasks have earned, and which wallet remembers what was paid out.</summary>
public class IronSourceOfferWallAds : Component
{
    public bool _ClientSideCallbacks;
    public string _CustomWalletID = "";
}

public sealed class IronSourceOfferWallAdsDeprecation : IronSourceOfferWallAds;

public sealed class IronSourceAdvertsAdQuality : Component;
