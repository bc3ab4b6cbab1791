using System.Diagnostics.CodeAnalysis;

namespace Tesk.Rewards;

/// <summary>Puts rewards of its kind into the player's state.</summary>
public interface IRewardClaimer
{
    bool IsFullyClaimable(IRewardInstance? reward);

    /// <summary>
    /// Grants a reward and marks it as claimed. What is to be seen of it goes into the context. False, and nothing
    /// changed, when the reward is of another kind or was claimed before.
    /// </summary>
    bool TryClaim(IRewardInstance? reward, ClaimResultContext context);

    /// <summary>Looks up what it claims into; called once, when the game has loaded.</summary>
    void Initialize()
    {
    }
}

/// <summary>Claims rewards of one class, each of them once.</summary>
public abstract class ARewardClaimer<TRewardInstance> : IRewardClaimer where TRewardInstance : class, IRewardInstance
{
    public virtual bool IsFullyClaimable(IRewardInstance? reward) => reward is TRewardInstance;

    public bool TryClaim(IRewardInstance? reward, ClaimResultContext context)
    {
        if (reward is not TRewardInstance { IsClaimed: false } own || !TryGrant(own, context))
            return false;

        reward.IsClaimed = true;
        return true;
    }

    public virtual void Initialize()
    {
    }

    protected abstract bool TryGrant(TRewardInstance reward, ClaimResultContext context);
}

/// <summary>Asks its claimers in order, and walks through multi rewards and holders.</summary>
public sealed class MultiRewardClaimer(params IEnumerable<IRewardClaimer> rewardClaimers) : IRewardClaimer
{
    public List<IRewardClaimer> RewardClaimers { get; } = [.. rewardClaimers];

    public bool IsFullyClaimable(IRewardInstance? reward) =>
        reward is IEmptyRewardInstance
        || RewardClaimers.Exists(claimer => claimer.IsFullyClaimable(reward))
        || (reward is IMultiRewardInstance multi && multi.Rewards.TrueForAll(IsFullyClaimable))
        || (reward is IRewardInstanceHolder holder && IsFullyClaimable(holder.RewardInstance));

    /// <summary>
    /// Of a multi reward every part is tried. One that was claimed in part stays unclaimed, so that another try claims
    /// the rest.
    /// </summary>
    public bool TryClaim(IRewardInstance? reward, ClaimResultContext context)
    {
        if (reward is null)
            return false;

        if (RewardClaimers.Exists(claimer => claimer.TryClaim(reward, context)))
            return true;

        bool isClaimed = reward switch
        {
            IEmptyRewardInstance => true,
            IMultiRewardInstance multi => TryClaimAll(multi, context),
            IRewardInstanceHolder { IsClaimed: false } holder => TryClaim(holder.RewardInstance, context),
            _ => false,
        };
        reward.IsClaimed |= isClaimed;
        return isClaimed;
    }

    private bool TryClaimAll(IMultiRewardInstance multi, ClaimResultContext context)
    {
        bool isClaimed = true;
        foreach (var child in multi.Rewards)
            isClaimed &= child.IsClaimed || TryClaim(child, context);

        return isClaimed;
    }
}

/// <summary>For claims of which the player is to see nothing.</summary>
public static class RewardClaimerExtensions
{
    /// <summary>Shows nothing of the claim.</summary>
    public static bool TryClaim(this IRewardClaimer claimer, [NotNullWhen(true)] IRewardInstance? reward) =>
        claimer.TryClaim(reward, new ClaimResultContext());
}
