using Entities.Level.Collection;
using Entities.Level.Towers.Definitions;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Loadout;

/// <summary>Whether the player has the coins and parts to upgrade a tower of the loadout.</summary>
public sealed class CanUpgradeTowerCondition : ABoolCondition
{
    public static bool CanUpgrade(ATowerDefinition? tower) => tower is { IsMaxLevel: false, HasEnoughCurrencyForNextUpgrade: true };

    protected override bool GetValue() => AGame.Require<LoadoutManager>().EquippedTowers.Any(CanUpgrade);
}
