using Tesk.Conditions;
using Tesk.Core.Data;
using Tesk.Serialization;

namespace Entities.Monetization;

/// <summary>When adverts may come at all.</summary>
[JsonTypeName("monetizationConfigData")]
public sealed class MonetizationConfigData : EnhancedDataAsset
{
    /// <summary>Seconds.</summary>
    public float _CooldownBetweenInterstitials;

    /// <summary>Seconds after a watched video in which no advert comes by itself.</summary>
    public float _InterstitialsCooldownAfterRewardedAd;
    public ICondition? _CanShowBanner;
    public ICondition? _CanShowInterstitial;
    public ICondition? _CanShowRewardedAd;
    public int _SkipItFreePackageAfterGames = 6;

    public bool CanShowBanner => _CanShowBanner.TryEvaluate();

    public bool CanShowInterstitial => _CanShowInterstitial.TryEvaluate();

    public bool CanShowRewardedAd => _CanShowRewardedAd.TryEvaluate();
}

/// <summary>How often adverts come at each place. Places that are not named are free.</summary>
[JsonTypeName("adPlacementsConfigData")]
public sealed class AdPlacementsConfigData : EnhancedDataAsset
{
    public List<AdPlacementsConfigDataEntry> _Entries = [];
}

/// <summary>How often adverts may come at one place of the game, and when they rest.</summary>
[JsonTypeName("adPlacementsConfigDataEntry")]
public sealed class AdPlacementsConfigDataEntry
{
    public string _PlacementID = "";
    public ICondition? _ShowCondition;

    /// <summary>0 to 1; below 0 always.</summary>
    public float _ChanceToShow = -1;

    /// <summary>How many in a row, 0 for any number.</summary>
    public int _MaxUseStreak;
    public int _UsageCooldownInSeconds;

    /// <summary>How many runs it rests after one.</summary>
    public int _UsageCooldownInMatches;

    public bool CanShow => _ShowCondition.TryEvaluate();
}
