using Engine.Objects;
using Entities.Level;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>Whether the player has dragged a tower onto the board in this run. It may have merged with the ship's own one.</summary>
public sealed class HasPlacedTowerCondition : ABoolCondition
{
    protected override bool GetValue() =>
        AGame.Service<LevelManager>()?.LevelSceneHandler.OrNull()?.GridController.CurrentTowers is { Count: > 0 } towers
        && (towers.Count > 1 || towers[0].TowerInstance!.Tier > 1);
}
