using Entities.Level.LevelStates;

namespace Entities.Tests.Run;

public sealed class FrameCostTests
{
    [Fact]
    public void Frames_in_which_nothing_new_happens_allocate_nothing()
    {
        using var game = new GameSession();
        game.StepSeconds(5);
        Assert.Equal(0, CountBusyFrames(game));
        game.Play();
        game.StepSeconds(2);
        Assert.Equal(0, CountBusyFrames(game));

        // Shots, hits and deaths may cost something, the frames between them nothing.
        new RunBot(game, BotSkill.Sensible).Build();
        game.Field.StateController._BuildState._BattleButton.Clicked.Dispatch();
        game.StepSeconds(8);
        Assert.Equal(LevelStateType.Battle, game.Phase);
        Assert.InRange(CountBusyFrames(game), 0, 20);
    }

    private static int CountBusyFrames(GameSession game)
    {
        const int FRAMES = 60;
        const int SMALL_CHANGE = 100;
        int busy = 0;
        for (int i = 0; i < FRAMES; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.StepFrames();
            busy += GC.GetAllocatedBytesForCurrentThread() - before > SMALL_CHANGE ? 1 : 0;
        }

        return busy;
    }
}
