using Engine.Objects;
using Entities.Level;
using Entities.Level.Board;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>Cards are left while the player builds, and none of them fits on the board any more.</summary>
public sealed class HasNoRoomForCardsCondition : ABoolCondition
{
    protected override bool GetValue() =>
        AGame.Service<DragInteractionHandler>() is { Enabled: true, CurrentDragData: null }
        && AGame.Service<LevelManager>()?.LevelSceneHandler.OrNull() is { } field && field.DepotController.Towers.Any()
        && field.DepotController.Towers.All(card => TowerMove.FindRoom(field.GridController, card.TowerInstance!.Definition.Pattern) is null);
}
