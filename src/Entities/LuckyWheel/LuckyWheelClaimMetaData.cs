using Engine.Frames;
using Entities.Rewards.Claiming;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.View.Windows;

namespace Entities.LuckyWheel;

/// <summary>The reward is granted at once; then the wheel finds it among others, and it flies to its counters.</summary>
public sealed class LuckyWheelClaimMetaData() : AClaimMetaData(null)
{
    public ALuckyWheelTypeDefinition _Wheel = null!;

    public override AClaimMetaData GetCopy() => new LuckyWheelClaimMetaData { _Wheel = _Wheel };

    /// <returns>False when nothing was granted.</returns>
    public bool TryClaim(IRewardInstance reward)
    {
        if (AGame.Service<IGlobalRewardClaimer>()?.TryClaimSilently(reward, out var claim, requireClaimAll: true) != true)
            return false;

        var others = _Wheel.GenerateRewards(LuckyWheelCountType.Single).Skip(1);
        Show(_Wheel.OpenWindow(new LuckyWheelContext(_Wheel, LuckyWheelCountType.Single, [reward, .. others])), claim!).Forget(nameof(LuckyWheelClaimMetaData));
        return true;
    }

    private static async Task Show(WindowDetail? wheel, ClaimResultContext claim)
    {
        if (wheel is not null)
            await wheel.WaitForClosed();

        AGame.Service<IGlobalRewardClaimer>()?.PerformVisualClaim(claim, default);
    }
}
