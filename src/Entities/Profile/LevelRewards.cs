using Entities.Rewards.Claiming;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.View;

namespace Entities.Profile;

public static class LevelRewards
{
    /// <summary>Gives the player the reward of the lowest level that waits.</summary>
    /// <param name="profile">Whose levels are counted.</param>
    /// <param name="source">Where it flies from.</param>
    /// <returns>False when none waits.</returns>
    public static bool TryClaimNextLevel(this ILevelableProfileManager profile, VisualSourcePosition source)
    {
        int level = profile.MaxLvlUpClaimedLevel + 1;
        if (!profile.IsLvlUpRewardClaimable(level))
            return false;

        // The level is marked first: a game that ends in between must not give its reward twice.
        var reward = profile.GetRewardForLevelUp(level);
        profile.SetLvlUpClaimed(level);
        AGame.Service<IGlobalRewardClaimer>()?.TryClaim(reward, new FlyInClaimMetaData(source), requireClaimAll: false);
        return true;
    }
}
