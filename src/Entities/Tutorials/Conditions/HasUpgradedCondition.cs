using Entities.Loadout;
using Entities.Talents;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>The player has raised the level of a tower before.</summary>
public sealed class HasUpgradedTowerCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<LoadoutManager>()?.AllTowers.Any(static tower => tower.CurrentLevel > 1) == true;
}

/// <summary>The player has bought a talent before.</summary>
public sealed class HasUpgradedTalentCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<TalentManager>()?.TotalLevel > 0;
}
