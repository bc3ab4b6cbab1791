using Entities.Seasonality.ModuleBundles.Leaderboards.Data;
using Tesk.Seasonality.Modules;

namespace Entities.Seasonality.ModuleBundles.Leaderboards;

/// <summary>A season with captains of its own to compete with.</summary>
public abstract class ALocalLeaderboardProviderModule : UniqueSeasonModule
{
    public LocalLeaderboardModuleSaveData Data { get; private set; } = null!;

    public override void Initialize()
    {
        base.Initialize();
        Data = GetOrCreateSaveData<LocalLeaderboardModuleSaveData>()!;
    }
}
