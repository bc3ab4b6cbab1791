using Engine.Assets;
using Tesk.Serialization;

namespace Tesk.Adverts;

/// <summary>Decides when a rewarded interstitial may take the place of a video that the player asked for.</summary>
[JsonTypeName("OptAdMgrConfig")]
public sealed class OptimizedAdManagerConfig : DataAsset
{
    public bool _UseRewardedInterstitialAsRewardedVideo = true;

    /// <summary>Seconds of game time for which videos count as gone after the last one.</summary>
    public float _WaitForRewardedVideoTimeout = 10;
    public float _WaitForRewardedInterstitialTimeout = 5;
    public MultiSourceECPMOptimizedAdsManager.InterstitialsAsRewardedVideoMode _ForceShowInterstitials;
}
