using Entities.Rewards.Claiming;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;

namespace Entities.Profile;

/// <summary>Hands out what the levels of the profile bring, one after another.</summary>
public static class LevelRewards
{
    /// <summary>Gives the player the reward of the lowest level that waits.</summary>
    /// <param name="profile">Whose levels are counted.</param>
    /// <param name="source">Where it flies from.</param>
    /// <param name="shown">The reward as the player has seen it; null draws one.</param>
    /// <returns>False when none waits, or when nothing of it could be given.</returns>
    public static bool TryClaimNextLevel(this ILevelableProfileManager profile, VisualSourcePosition source, IRewardInstance? shown = null)
    {
        int level = profile.MaxLvlUpClaimedLevel + 1;
        if (!profile.IsLvlUpRewardClaimable(level) || AGame.Service<IGlobalRewardClaimer>() is not { } claimer)
            return false;

        // A tower that the player has already is refused, and the rest is his all the same.
        var reward = shown ?? profile.GetRewardForLevelUp(level);
        bool isGiven = claimer.TryClaim(reward, new FlyInClaimMetaData(source), requireClaimAll: false)
            || RewardUtils.FlattenRewardInstanceToList(reward).Exists(static part => part.IsClaimed);
        if (isGiven)
            profile.SetLvlUpClaimed(level);

        return isGiven;
    }
}
