using System.Numerics;
using Engine.Objects;
using Entities.Level.Towers;
using Tesk.DataStructures;

namespace Entities.Level.Board;

/// <summary>A place that a tower can be in: a cell, a card, the player's finger.</summary>
public interface ISlot
{
    /// <summary>(-1, -1) anywhere but on the board.</summary>
    Vector2Int Coords { get; }

    /// <summary>Whether the middle of the tower belongs to the slot, and not its first cell.</summary>
    bool UseVisualCenter { get; }

    SceneObject? ContentParent { get; }

    TowerController? OccupiedTower { get; set; }

    Vector3 SnapPosition { get; }
}
