using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.Data;
using Tesk.Serialization;

namespace Tesk.Adverts;

/// <summary>What the layout of the screens has to know of adverts.</summary>
public sealed class AdvertsGlobalData : AGlobalDataObject<AdvertsGlobalData>
{
    public bool _ReserveSpaceForBanner = true;

    /// <summary>Whether screens end above a banner.</summary>
    public bool ReserveSpaceForBanner
    {
        get => _ReserveSpaceForBanner;
        set => _ReserveSpaceForBanner = value;
    }
}

/// <summary>Holds for a player who owns the removal of adverts.</summary>
[JsonTypeName("HasRemoveAdsCondition")]
public sealed class HasRemoveAdsCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<IAds>()?.HasRemoveAds == true;
}

/// <summary>Holds while nobody sees adverts, whatever he owns.</summary>
[JsonTypeName("ForceRemoveAdsCondition")]
public sealed class ForceRemoveAdsCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<IAds>()?.ForceRemoveAds == true;
}
