using Engine.Assets;
using Entities.Economy;
using Entities.Level.LevelContext;
using Entities.Level.Saving;
using Entities.Level.Windows;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.Rewards.CurrencyRewards;
using Tesk.View.Windows;

namespace Scenes.Adverts;

/// <summary>Opens windows that offer something for a video, without the run that leads to them.</summary>
internal static class VideoWindows
{
    public static void Open(string window, object? context = null) =>
        AGame.Need<WindowManager>().OpenWindowOnRoot(Assets.Load<WindowDefinition>(window), context);

    public static void OpenVictory() => Open("windows/after-level", new AfterLevelWindowContext
    {
        LevelContext = new WorldLevelContext(AGame.Need<WorldManager>().GetCurrentStage().StageInstance),
        ResultType = RunResultType.Win,
        AchievedStars = 2,
        Reward = new CurrencyIntRewardInstance(CurrencyGlobalData.SoftCurrency, 240),
        VideoBonusReward = new CurrencyIntRewardInstance(CurrencyGlobalData.SoftCurrency, 240),
    });
}
