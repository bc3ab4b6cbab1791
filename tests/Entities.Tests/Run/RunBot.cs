using System.Numerics;
using Entities.Level.Board;
using Entities.Level.Depot;
using Entities.Level.LevelStates;
using Entities.Level.Saving;
using Entities.Level.Towers;
using Entities.Skills;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Entities.Tests.Run;

/// <summary>How a bot places its towers.</summary>
public enum BotSkill
{
    /// <summary>Puts cards where they fit, and never merges on purpose.</summary>
    Careless,

    /// <summary>Merges what it can, fills the board and takes damage over hull.</summary>
    Sensible,
}

/// <summary>Plays a run by the same calls that a finger makes.</summary>
public sealed class RunBot(GameSession game, BotSkill skill)
{
    private DragInteractionHandler Hand => game.Field.DragInteractionHandler;

    private GridController Board => game.Field.GridController;

    private IReadOnlyList<DepotCardDisplay> Cards => game.Field.DepotController.DepotUIController.DisplayedCards;

    /// <summary>Fights until the run has a result. Revives are declined.</summary>
    public RunResultType PlayToTheEnd()
    {
        while (game.Level.Result is null)
        {
            Build();
            game.Field.StateController._BuildState._BattleButton.Clicked.Dispatch();
            game.StepUntil(() => game.Level.Result is not null || CanBuild(), "the wave ended");
        }

        return game.Level.Result.Value;
    }

    /// <summary>Takes what windows offer, and tells whether towers can be moved then.</summary>
    public bool CanBuild()
    {
        switch (AGame.Service<WindowManager>()?.WindowDetailInFocus?.WindowController)
        {
            case SkillBoostWindowController { _ClaimDamageGainButton.Interactable: true } boost:
                (skill == BotSkill.Sensible ? boost._ClaimDamageGainButton : boost._ClaimHealthGainButton).Clicked.Dispatch();
                break;
            case SkillChoiceWindowController choice:
                foreach (var offer in choice._SkillDisplays.Where(_ => skill == BotSkill.Sensible))
                    offer._PurchaseButton.PurchaseButton!.Clicked.Dispatch();

                choice.CloseWindow();
                break;
        }

        return game.Phase == LevelStateType.Build && Hand.Enabled;
    }

    public void Build()
    {
        foreach (var card in Cards.ToArray())
        {
            if (card.Tower is { } tower)
                Place(tower);
        }
    }

    /// <summary>Moves a tower to a cell, as a drag would.</summary>
    public void Drag(TowerController tower, CellController cell)
    {
        // The finger is where the dragged tower comes to stand over the cell.
        var goal = ToScreen(cell.Transform.Position) - Hand._TowerDragOffset;
        Assert.True(Hand.TryBeginDrag(tower, goal, snapToCenter: false, Vector2.Zero));
        var offset = ToScreen(Hand.CurrentDragData!.CurrentWorldPosition) - goal;
        Hand.UpdateDrag(tower, goal - offset);
        Hand.EndDrag(goal - offset);
        game.StepFrames();
    }

    private void Place(TowerController tower)
    {
        if (skill == BotSkill.Sensible && Board.CurrentTowers.FirstOrDefault(tower.CanMergeWith) is { CurrentSlot: CellController partner })
            Drag(tower, partner);
        else if (Board.CellControllers.FirstOrDefault(cell => Fits(tower, cell)) is { } free)
            Drag(tower, free);
    }

    private bool Fits(TowerController tower, CellController cell)
    {
        var cells = new List<CellController>();
        return Board.TryMatchCellsByPattern(cell, tower.TowerInstance!.Definition.Pattern, cells) && cells.TrueForAll(static covered => !covered.IsOccupied);
    }

    private Vector2 ToScreen(Vector3 place)
    {
        var point = Hand._Camera.WorldToScreen(place);
        return new Vector2(point.X, point.Y);
    }
}
