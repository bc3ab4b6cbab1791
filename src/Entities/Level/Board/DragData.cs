using System.Numerics;
using Entities.Level.Depot;
using Entities.Level.Towers;

namespace Entities.Level.Board;

/// <summary>Whether the player still holds the tower.</summary>
public enum DragState
{
    InProgress = 0,
    Ended = 1,
}

/// <summary>Whether a dropped tower stands by itself or has become part of another.</summary>
public enum DragResultType
{
    Placed = 0,
    Merged = 1,
}

/// <summary>Where a drag begins or ends: on the board of the ship or among the cards.</summary>
public enum DragPosition
{
    Ship = 0,
    Depot = 1,
}

/// <summary>The tower in the player's hand, and what would happen if it were dropped now.</summary>
/// <param name="tower">Still in the slot that it is taken from.</param>
/// <param name="worldPosition">On the ground under the finger.</param>
/// <param name="screenPosition">The finger itself.</param>
/// <param name="dragOffset">Between the finger and what was touched.</param>
public sealed class DragData(TowerController tower, Vector3 worldPosition, Vector2 screenPosition, Vector2 dragOffset)
{
    public DragState State { get; private set; }

    public Vector3 CurrentWorldPosition { get; private set; } = worldPosition;

    public Vector2 CurrentScreenPosition { get; private set; } = screenPosition;

    public ISlot? CurrentSelectedSlot { get; set; }

    public Vector2 DragOffset => dragOffset;

    public DepotCardDisplay? CurrentHoveredCardDisplay { get; set; }

    /// <summary>Towers that would have to leave the board.</summary>
    public List<TowerController> OverlappingTowers { get; set; } = [];

    public List<CellController> HighlightedCells { get; set; } = [];

    public ISlot? OriginalSlot { get; } = tower.CurrentSlot;

    public TowerController TowerController => tower;

    public bool ResultsInMerge { get; set; }

    public bool CanBePlaced { get; set; }

    public bool IsOverDepot { get; set; }

    public void UpdateDrag(Vector3 worldPosition, Vector2 screenPosition) => (CurrentWorldPosition, CurrentScreenPosition) = (worldPosition, screenPosition);

    public void EndDrag() => State = DragState.Ended;
}

/// <summary>What became of a dragged tower.</summary>
/// <param name="IsRefused">It went back because the drop was not allowed or found no room.</param>
public sealed record DragResult(
    DragResultType Result, DragPosition SourcePosition, DragPosition TargetPosition, TowerController DraggedTower, bool IsRefused = false);
