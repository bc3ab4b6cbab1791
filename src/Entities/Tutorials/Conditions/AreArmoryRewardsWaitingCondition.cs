using Entities.Armory;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>The armory is open, and the player has seen towers that it pays for.</summary>
public sealed class AreArmoryRewardsWaitingCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<ArmoryManager>() is { IsOpen: true, AvailableRewardCount: > 0 };
}
