using Tesk.Adverts;
using Tesk.Rewards.Display;

namespace Entities.Rewards.Displays;

/// <summary>The icon on the card says it all; there is no amount.</summary>
public sealed class RemoveAdsRewardInstanceDisplay : ARewardInstanceDisplay<RemoveAdsRewardInstance>
{
    protected override void Show(RemoveAdsRewardInstance reward)
    {
    }
}
