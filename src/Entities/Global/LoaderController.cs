using Entities.Audio;
using Entities.Level;
using Tesk.Core.GlobalManager;
using Tesk.Loader;
using Tesk.Utils;
using Tesk.View.Screens;

namespace Entities.Global;

/// <summary>What the game does before, while and after its parts load.</summary>
public sealed class LoaderController : BaseLoaderController
{
    private const int FRAME_RATE = 60;

    protected override Task OnLoadStarting() => Task.CompletedTask;

    protected override async Task OnLoadEnding()
    {
        await base.OnLoadEnding();
        if (Game.AppOpenCount == 0)
            AGame.GlobalEventAggregator?.Trigger(new EventFirstAppOpen());

        Game.AppOpenCount++;
        if (AGame.Instance?.GameVersion is { } version)
            Game.TryRegisterPlayedVersion(version.Version);
    }

    protected override void OnLoadCompleted()
    {
        base.OnLoadCompleted();
        FrameRateSetter.SetTargetFps(FRAME_RATE);
        LoadFinalizedSignal.AddOnce(static () => AGame.Instance!.Object.Add<SaveProblemNotice>());
        AGame.Service<SoundManager>()?.TryPlayDefaultSong();
        AGame.GlobalEventAggregator?.Trigger(new EventLoadCompleted((int)(LoadTime ?? 0)));
    }
}

/// <summary>Offers a run that was left; without one, or when the player declines, the home screen opens.</summary>
public sealed class ContinueUnfinishedLevelLoadFinalizer : ILoadFinalizer
{
    public ScreenDefinition _HomeScreen = null!;

    public async Task<bool> TryFinalizeLoad()
    {
        if (AGame.Service<ScreenManager>() is { ActiveScreen: null } screens)
            await screens.ChangeScreenAsync(_HomeScreen);

        return await AGame.Service<LevelManager>()!.TryContinueUnfinishedLevel();
    }
}
