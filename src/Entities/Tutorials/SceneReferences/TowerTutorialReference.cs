using Engine.Objects;
using Entities.Level;
using Entities.Level.Towers.Definitions;
using Entities.Loadout.View;
using Entities.Tutorials.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials;

namespace Entities.Tutorials.SceneReferences;

/// <summary>The first card of a tower in the depot.</summary>
public sealed class TowerTutorialReference : ATutorialSceneObjectReference
{
    /// <summary>Null for the first card of all.</summary>
    public ATowerDefinition? _TowerDefinition;

    public override SceneObject? GetValue() => AGame.Service<LevelManager>()?.LevelSceneHandler.OrNull()?.DepotController.DepotUIController.DisplayedCards
        .FirstOrDefault(card => _TowerDefinition is null || card.Tower?.TowerInstance?.Definition == _TowerDefinition)?.Object;
}

/// <summary>The first slot of the loadout whose tower can be upgraded.</summary>
public sealed class UpgradableTowerTutorialReference : ATutorialSceneObjectReference
{
    public override SceneObject? GetValue() => AGame.Service<LoadoutController>()?._EquippedDisplays
        .FirstOrDefault(static display => CanUpgradeTowerCondition.Holds(display.TowerDefinition))?.Object;
}
