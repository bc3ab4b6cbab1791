using Entities.Level.Towers.Definitions;
using Newtonsoft.Json;
using Tesk.Rewards;

namespace Entities.Profile;

/// <summary>A tower that the player has not had before.</summary>
public sealed class TowerUnlockReward : ARewardInstance
{
    [JsonProperty("Tower")]
    private ATowerDefinition _TowerDefinition = null!;

    public TowerUnlockReward()
    {
    }

    public TowerUnlockReward(ATowerDefinition tower) => _TowerDefinition = tower;

    public ATowerDefinition TowerDefinition => _TowerDefinition;

    public override IRewardInstance GetCopy() => new TowerUnlockReward(_TowerDefinition);
}

/// <summary>Marks the tower as seen. A second time it does nothing.</summary>
public sealed class TowerUnlockRewardClaimer : ARewardClaimer<TowerUnlockReward>
{
    protected override bool TryGrant(TowerUnlockReward reward, ClaimResultContext context)
    {
        if (reward.TowerDefinition.MaxSeenTier >= 1)
            return false;

        reward.TowerDefinition.MaxSeenTier = 1;
        return true;
    }
}
