using Entities.Leaderboards.Updaters;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality.ModuleBundles.BattlePass.Events;
using Tesk.Seasonality.Modules;

namespace Entities.Seasonality.ModuleBundles.Leaderboards;

/// <summary>Counts the season points that players earn as their score. Bought tiers don't help.</summary>
public sealed class SeasonPointsLeaderboardUpdater : ALeaderboardUpdater
{
    /// <summary>Null for any pass.</summary>
    public SeasonModuleID? _PassId;

    public override void Dispose() => AGame.GlobalEventAggregator?.Unregister<BattlePassPointsEarnedEvent>(OnPointsEarned);

    protected override void Initialize() => AGame.GlobalEventAggregator?.Register<BattlePassPointsEarnedEvent>(OnPointsEarned);

    private void OnPointsEarned(BattlePassPointsEarnedEvent earned)
    {
        if (_PassId is null || earned.BpType == _PassId.UniqueID)
            UpdaterTriggered.Dispatch(Data.Score + earned.Points);
    }
}
