using Entities.Level.LevelStates;

namespace Entities.Tests.Run;

public sealed class FrameCostTests
{
    [Fact]
    public void Frames_in_which_nothing_new_happens_allocate_nothing()
    {
        using var game = new GameSession();
        game.StepSeconds(5);
        Assert.Empty(FindBusyFrames(game));
        game.Play();
        game.StepSeconds(2);
        Assert.Empty(FindBusyFrames(game));

        // Shots, hits and deaths may cost something, the frames between them nothing.
        new RunBot(game, BotSkill.Sensible).Build();
        game.Field.StateController._BuildState._BattleButton.Clicked.Dispatch();
        game.StepSeconds(8);
        Assert.Equal(LevelStateType.Battle, game.Phase);
        Assert.InRange(FindBusyFrames(game).Count, 0, 20);
    }

    /// <returns>Frame and bytes of each that costs something.</returns>
    private static List<(int Frame, long Bytes)> FindBusyFrames(GameSession game)
    {
        const int FRAMES = 60;
        const int SMALL_CHANGE = 100;
        var busy = new List<(int, long)>(FRAMES);
        for (int frame = 0; frame < FRAMES; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.StepFrames();
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (bytes > SMALL_CHANGE)
                busy.Add((frame, bytes));
        }

        return busy;
    }
}
