using Tesk.Adverts;
using Tesk.Rewards.Display;

namespace Entities.Adverts;

/// <summary>There is nothing to say but that it is there.</summary>
public sealed class RemoveAdsRewardInstanceDisplay : ARewardInstanceDisplay<RemoveAdsRewardInstance>
{
    protected override void Show(RemoveAdsRewardInstance reward)
    {
    }
}
