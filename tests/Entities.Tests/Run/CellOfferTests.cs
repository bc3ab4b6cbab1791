using Entities.Level.Board;
using Entities.Level.LevelStates;
using Players;

namespace Entities.Tests.Run;

public sealed class CellOfferTests
{
    [Fact]
    public void One_further_cell_is_offered_while_the_player_builds_until_the_runs_number_is_used_up()
    {
        using var game = new GameSession();
        game.Play();
        var board = game.Field.GridController;
        Assert.Empty(Offered(board));

        board._GridExpansionConfig = new GridExpansionConfig { _MaxGridExpansionsForAdPerRun = 2 };
        board.RefreshUnlockedCells();
        int open = board.CellControllers.Count(static cell => cell.IsUnlocked);
        for (int i = 0; i < 2; i++)
            Assert.True(board.TryUnlockCell(Assert.Single(Offered(board)).Cell));

        Assert.Equal(open + 2, board.CellControllers.Count(static cell => cell.IsUnlocked));
        Assert.Empty(Offered(board));
        Assert.False(board.TryUnlockCell(board.CellControllers.First(static cell => !cell.IsUnlocked).Cell));

        board._GridExpansionConfig._MaxGridExpansionsForAdPerRun = 3;
        board.RefreshUnlockedCells();
        Assert.Single(Offered(board));
        game.Field.StateController.SetState(LevelStateType.Battle, immediate: true);
        Assert.Empty(Offered(board));
    }

    private static IEnumerable<CellController> Offered(GridController board) => board.CellControllers.Where(static cell => cell.IsUnlockAvailable);
}
