using Entities.Profile;
using Entities.WorldProgress;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>The player has opened the chests and taken the levels that a victory has brought; nothing flies any more.</summary>
public sealed class IsHomeAtRestCondition : ABoolCondition
{
    protected override bool GetValue() =>
        AGame.Service<WorldManager>()?.UnlockedStageInstances.Any(static stage => stage.UnclaimedStars.Any()) == false
        && AGame.Service<ILevelableProfileManager>() is { } profile && !profile.IsLvlUpRewardClaimable(profile.MaxLvlUpClaimedLevel + 1);
}
