using Engine.Frames;
using Engine.Ui.Controls;
using Entities.Loadout;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures;

namespace Entities.Level.LevelStates;

/// <summary>The board before the first wave, with the ship's own tower on it.</summary>
public sealed class InitialLevelState : ALevelState
{
    /// <summary>Ends the state; without one it ends by itself.</summary>
    public Button? _ContinueButton;

    public override LevelStateType StateType => LevelStateType.Initial;

    protected override void OnEnter()
    {
        PlaceFixedTower();
        Scene.DragInteractionHandler.DragDataChangedSignal.Dispatch();
        if (_ContinueButton is not null)
            _ContinueButton.Clicked.AddListener(Continue);
        else
            ContinueSoon().Forget(nameof(InitialLevelState));
    }

    protected override void OnExit() => _ContinueButton?.Clicked.RemoveListener(Continue);

    private void Continue() => RequestExit(LevelStateType.Build, immediate: false);

    private async Task ContinueSoon()
    {
        await Wait.NextFrame(EntryToken);
        Continue();
    }

    private void PlaceFixedTower()
    {
        if (!GameplayGlobalData.SpawnDefaultTowerCondition.TryEvaluate())
            return;

        var hero = AGame.Need<LoadoutManager>().CurrentHero;
        var grid = Scene.GridController;
        var place = hero.FixedTowerPlacementOffset + new Vector2Int(grid.Grid!.Size.X / 2, 0);
        if (grid.TryGetCellController(place, out var cell) && Scene.TowerFactory.CreateTowerController(hero.FixedTower.CreateInstance()) is { } tower)
            grid.TryPlaceTower(tower, cell);
    }
}
