using Entities.Navigation;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality;
using Tesk.Seasonality.Season;
using Tesk.TaskQueue;

namespace Entities.Outside;

/// <summary>
/// Lets queued windows open while a view is visible and the player is idle there. Also triggers when a season ends, as players who
/// stay at home have to see its result.
/// </summary>
public sealed class IdleViewQueueTrigger : ViewVisibilityQueueTrigger
{
    public override void PopulateDependencies(HashSet<Type> dependencies) => dependencies.Add(typeof(IdleMonitor));

    public override void RegisterListeners()
    {
        base.RegisterListeners();
        AGame.Require<IdleMonitor>().MenuBecameIdle.AddListener(TryTrigger, ListeningToken);
        AGame.AddOnServiceCallback<SeasonalityManager>(Subscribe, ListeningToken);
    }

    public override bool CheckContinuation() => base.CheckContinuation() && AGame.Require<IdleMonitor>().IsMenuIdle;

    private void Subscribe(SeasonalityManager seasons) => seasons.SeasonStateChanged.AddListener(OnSeasonStateChanged, ListeningToken);

    private void OnSeasonStateChanged(SeasonInstance season, SeasonState state)
    {
        if (state > SeasonState.InProgress)
            TryTrigger();
    }
}
