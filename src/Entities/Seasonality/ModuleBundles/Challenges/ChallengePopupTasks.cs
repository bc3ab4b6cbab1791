using Entities.Seasonality.ModuleBundles.Challenges.UI;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality;
using Tesk.Seasonality.Modules;
using Tesk.Seasonality.Season;
using Tesk.TaskQueue;
using Tesk.View.Screens;
using Tesk.View.Windows;

namespace Entities.Seasonality.ModuleBundles.Challenges;

/// <summary>Leads the player to a challenge that has begun and that he has not seen.</summary>
public sealed class ChallengeStartedPopupTask : AQueueableTask
{
    public SeasonModuleID? _ChallengeModuleId;

    public override Task Execute(CancellationToken token)
    {
        ChallengeLevelModule? module = null;
        AGame.Service<SeasonalityManager>()?.TryGetUniqueModule(
            _ChallengeModuleId, out module, seasonPredicate: static season => season.CurrentState == SeasonState.InProgress);
        if (module is not { SaveData.SeenInProgress: false } || AGame.Service<ChallengesManager>() is not { } challenges)
            return Task.CompletedTask;

        AGame.Service<ScreenManager>()?.ChangeScreen(challenges.ChallengeScreen);
        throw new InterruptQueueException();
    }
}

/// <summary>Shows the player's place in the last challenge, and pays it.</summary>
public sealed class ChallengeEndedPopupTask : AQueueableTask
{
    public SeasonModuleID? _ChallengeModuleId;
    public WindowDefinition? _WindowDefinition;

    public override Task Execute(CancellationToken token)
    {
        var last = AGame.Service<SeasonalityManager>()
            ?.GetSeasons(season => season.CurrentState == SeasonState.Overtime && season.TryGetModule<ChallengeLevelModule>(_ChallengeModuleId, out _))
            .MaxBy(static season => season.EndDate);
        if (last is null || !last.TryGetModule<ChallengeLevelModule>(_ChallengeModuleId, out var module) || module.SaveData.HasClaimedLeaderboardReward)
            return Task.CompletedTask;

        // A player who was away during the whole challenge has no place in it.
        if (!module.SaveData.SeenInProgress && module.MaxReachedStageIndex == 0)
            return Task.CompletedTask;

        AGame.Service<WindowManager>()?.OpenWindowOnRoot(_WindowDefinition, new ChallengeEndedPopupWindowContext(module));
        throw new InterruptQueueException();
    }
}
