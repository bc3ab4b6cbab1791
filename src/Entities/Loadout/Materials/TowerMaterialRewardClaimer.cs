using Entities.Rewards.Towers;
using Tesk.Rewards;

namespace Entities.Loadout.Materials;

/// <summary>Adds the parts to those that the player has for the tower.</summary>
public sealed class TowerMaterialRewardClaimer : ARewardClaimer<TowerMaterialRewardInstance>
{
    protected override bool TryGrant(TowerMaterialRewardInstance reward, ClaimResultContext context)
    {
        reward.Tower.MaterialCount = int.CreateSaturating((long)reward.Tower.MaterialCount + reward.Value);
        context.AddContextPart(new TowerMaterialClaimPart(reward.Value));
        return true;
    }
}
