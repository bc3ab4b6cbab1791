using System.Diagnostics;
using Xunit.Abstractions;
using Entities.Level.Saving;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;

namespace Entities.Tests.Run;

/// <summary>The yardstick of the campaign: who wins which stage, and how clearly.</summary>
public sealed class BalanceTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(0, BotSkill.Sensible, true)]
    [InlineData(1, BotSkill.Sensible, true)]
    [InlineData(2, BotSkill.Sensible, true)]
    [InlineData(2, BotSkill.Careless, false)]
    public void A_stage_is_as_hard_as_it_should_be(int stage, BotSkill skill, bool isWon)
    {
        int victories = 0;
        for (int seed = 1; seed <= 3; seed++)
        {
            using var game = new GameSession(seed);
            AGame.Service<WorldManager>()!.SetCurrentStage(AGame.Service<WorldManager>()!.GetOrCreateStageInstance(stage));
            game.Play();
            var watch = Stopwatch.StartNew();
            var result = new RunBot(game, skill).PlayToTheEnd();
            victories += result == RunResultType.Win ? 1 : 0;
            output.WriteLine($"Stage {stage + 1}, {skill}, seed {seed}: {result} after {game.Level.WaveIndex} waves, hull {game.Field.PlayerController.HealthFraction:P0}, {watch.ElapsedMilliseconds} ms");
        }

        Assert.Equal(isWon, victories >= 2);
    }
}
