using Engine.Signals;
using Entities.Level.Towers.Definitions;
using Tesk.Core.GlobalManager;

namespace Entities.Level.Statistics;

/// <summary>Counts what happens in a run while it is played.</summary>
public sealed class LevelAnalyticsController : AService<LevelAnalyticsController>
{
    public LevelAggregativeStats LevelAggregativeStats { get; } = new();

    public WaveAgregativeStats CurrentWaveStats { get; private set; } = new();

    public Signal<ATowerDefinition, float> TowerDamageUpdated { get; } = new();

    public void TrackTowerDamage(ATowerDefinition? tower, float damage)
    {
        CurrentWaveStats.AddTowerDamageDealt(tower, damage);
        LevelAggregativeStats.AddTowerDamageDealt(tower, damage);
        if (tower is not null)
            TowerDamageUpdated.Dispatch(tower, damage);
    }
}
