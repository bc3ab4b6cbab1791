using Engine.Assets;
using Entities.Rewards.Chests;
using Entities.Rewards.Reveal;
using Entities.Tests.Run;
using Entities.WorldProgress;
using Entities.WorldProgress.Selector;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.View.Screens;

namespace Entities.Tests.Home;

public sealed class ChestArrivalTests
{
    [Fact]
    public void Chests_wait_for_the_windows_before_them_and_hold_up_those_behind()
    {
        using var game = new GameSession();
        var stage = AGame.Service<WorldManager>()!.GetWorldInstance(0);
        stage.BestHealth = 1;
        AGame.Service<WorldManager>()!.HighestStageIndexCompleted = 0;
        GoTo("screens/loadout");
        Claim();
        GoTo("screens/home");
        game.StepUntil(() => game.Loop.Scenes.FindFirst<ClaimWindowController>() is not null, "the reward was shown");
        game.StepSeconds(3);
        Assert.True(stage.HasUnseenStarReward);

        game.Find<ClaimWindowController>().CloseWindow();
        game.StepUntil(() => game.Find<StageSelectorController>().AreChestsArriving, "the chests came");
        Claim();
        game.StepSeconds(.5);
        Assert.Null(game.Loop.Scenes.FindFirst<ClaimWindowController>());
        game.StepUntil(() => game.Loop.Scenes.FindFirst<ClaimWindowController>() is not null, "the next reward was shown");
        Assert.False(stage.HasUnseenStarReward);
        Assert.Empty(game.Errors);

        void GoTo(string screen) => game.Run(() => AGame.Service<ScreenManager>()!.ChangeScreenAsync(Assets.Load<ScreenDefinition>(screen)));

        static void Claim() => AGame.Service<IGlobalRewardClaimer>()!.TryClaim(new ChestRewardInstance(Assets.Load<ChestDefinition>("chests/gold")));
    }
}
