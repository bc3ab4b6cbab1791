using Entities.Level.Towers.View;
using Tesk.Rewards.Display;

namespace Entities.Rewards.Towers;

/// <summary>Shows a tower that the player can use from now on.</summary>
public sealed class TowerUnlockRewardInstanceDisplay : ARewardInstanceDisplay<TowerUnlockReward>
{
    public required TowerDisplay _TowerDisplay;

    protected override void Show(TowerUnlockReward reward) => _TowerDisplay.SetTower(reward.TowerDefinition.CreateInstance());
}
