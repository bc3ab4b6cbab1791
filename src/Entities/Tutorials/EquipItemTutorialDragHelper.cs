using Engine.Input;
using Entities.Level.Board;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials;

namespace Entities.Tutorials;

/// <summary>For a tower in the hand: it hangs above the finger, and the board knows whether it would find its place.</summary>
public sealed class EquipItemTutorialDragHelper : TutorialDragHelper
{
    private bool _canBePlaced;

    /// <summary>The card on the same object hears of the end first, and then nothing is in the hand any more.</summary>
    public override void OnDrag(PointerEvent gesture) => _canBePlaced = AGame.Service<DragInteractionHandler>()?.CurrentDragData is { CanBePlaced: true };

    protected override bool IsDragOverTarget(PointerEvent gesture) => _canBePlaced;
}
