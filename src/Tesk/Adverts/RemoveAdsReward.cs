using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.Rewards.Generators;
using Tesk.Rewards.Generators.Presets;
using Tesk.Serialization;

namespace Tesk.Adverts;

/// <summary>Puts the removal of adverts into a pack with a fixed content.</summary>
[JsonTypeName("RemoveAdsRewDef")]
public sealed class RemoveAdsRewardDefinition : ARewardDefinition
{
    protected override IRewardInstance GetRewardInstance() => new RemoveAdsRewardInstance();
}

/// <summary>A game without adverts, except those that the player asks for himself.</summary>
[JsonTypeName("RemoveAdsRew")]
public sealed class RemoveAdsRewardInstance : ARewardInstance
{
    public override void PopulateAnalyticsRewardData(List<AnalyticsRewardData> data) => data.Add(new AnalyticsRewardData("RemoveAds", 1));
}

/// <summary>Puts the removal of adverts among the rewards that a generator makes.</summary>
[JsonTypeName("RemoveAdsRewPres")]
public sealed class RemoveAdsRewardPreset : ARewardPreset
{
    public override IRewardInstance Generate(bool simplify, IRewardGeneratorContext? context) => new RemoveAdsRewardInstance();
}

/// <summary>Switches off the adverts that nobody asked for; without an advert service it refuses.</summary>
public sealed class RemoveAdsRewardClaimer : ARewardClaimer<RemoveAdsRewardInstance>
{
    protected override bool TryGrant(RemoveAdsRewardInstance reward, ClaimResultContext context)
    {
        if (!AGame.TryGetService<IAds>(out var ads))
            return false;

        ads.HasRemoveAds = true;
        return true;
    }
}
