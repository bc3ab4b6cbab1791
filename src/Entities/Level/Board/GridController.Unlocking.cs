using Entities.Level.Saving;
using Entities.Level.Towers;
using Entities.Level.Units.Player;
using Tesk.Core.GlobalManager;
using Tesk.Modifiers.Variables;

namespace Entities.Level.Board;

public sealed partial class GridController
{
    private HeroDefinition? _currentHero;
    private IntModifiableVariable? _bonusBuildAreaVariable;

    public bool HasCellToUnlock => _currentHero is not null && _bonusBuildAreaVariable! < _currentHero.UnlockCellsCount;

    public void Initialize(HeroDefinition hero, LevelInstance levelInstance, IntModifiableVariable buildArea)
    {
        (_currentHero, _currentLevel, _bonusBuildAreaVariable) = (hero, levelInstance, buildArea);
        LinkData(levelInstance.Grid);
        if (Grid!.TryMatchCellsByPattern(OriginCell, hero.DefaultUnlockedCells, out var cells))
        {
            foreach (var cell in cells)
                cell.IsUnlocked = true;
        }

        buildArea.ValueChanged.AddListener(RefreshUnlockedCells);
        RefreshUnlockedCells();
        PutTowersBack(levelInstance);
    }

    public void Terminate()
    {
        _bonusBuildAreaVariable?.ValueChanged.RemoveListener(RefreshUnlockedCells);
        (_currentHero, _currentLevel, _bonusBuildAreaVariable) = (null, null, null);
    }

    private Cell OriginCell => Grid!.GetCell(Grid.Origin.X, Grid.Origin.Y);

    /// <summary>Opens as many further cells, in the hero's order, as the build area says. Open ones keep their place in it.</summary>
    public void RefreshUnlockedCells()
    {
        if (_currentHero is null)
            return;

        int count = _bonusBuildAreaVariable! + _currentLevel!.GridExpansionsForAdCount;
        var order = Grid!.MatchCellsByPattern(OriginCell, _currentHero.UnlockCellsOrder).OrderByDescending(cell => cell.IsUnlocked).ToArray();
        for (int i = 0; i < order.Length; i++)
            order[i].IsUnlocked = i < count;
    }

    /// <summary>Placing a tower writes the saved list anew, so a copy is gone through. What no longer fits goes to the depot.</summary>
    private void PutTowersBack(LevelInstance levelInstance)
    {
        var factory = AGame.Service<LevelManager>()?.LevelSceneHandler?.TowerFactory;
        foreach (var instance in levelInstance.GridTowers.ToArray())
        {
            if (factory?.CreateTowerController(instance) is not { } tower)
                continue;

            if (!TryGetCellController(instance.SlotCoords, out var cell) || !TryPlaceTower(tower, cell))
                TowersWithoutPlace.Add(tower);
        }
    }

    /// <summary>Towers of a run that goes on for which the board has no room any more.</summary>
    public List<TowerController> TowersWithoutPlace { get; } = [];
}
