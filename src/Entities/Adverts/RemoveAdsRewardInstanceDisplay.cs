using Tesk.Adverts;
using Tesk.Rewards.Display;

namespace Entities.Adverts;

/// <summary>The picture on the card says everything; there is no amount to write.</summary>
public sealed class RemoveAdsRewardInstanceDisplay : ARewardInstanceDisplay<RemoveAdsRewardInstance>
{
    protected override void Show(RemoveAdsRewardInstance reward)
    {
    }
}
