using Engine.Assets;
using Entities.Level.Brains;
using Tesk.Conditions;
using Tesk.Data;
using Tesk.Utils;

namespace Entities.Level;

/// <summary>The settings of all battles.</summary>
public sealed class GameplayGlobalData : AGlobalDataObject<GameplayGlobalData>
{
    public GlobalLayerMask _PlayerLayerMask = null!;
    public GlobalLayerMask _EnemyLayerMask = null!;
    public GlobalLayerMask _EnvironmentLayerMask = null!;

    /// <summary>Whether a run begins with the hero's own tower on the board; it does when there is none.</summary>
    public ICondition? _SpawnDefaultTowerCondition;

    /// <summary>Cards drawn for each wave.</summary>
    public int _DepotTowerCount;

    public int _BasePlayerMaxHealth;
    public float _BasePlayerCriticalChance;
    public float _BasePlayerCriticalMultiplier;
    public float _BasePlayerMaxShield;
    public float _BasePlayerDodgeChance;
    public UnitNavigationConfig _UnitNavigationConfig = new();

    public static GlobalLayerMask PlayerLayerMask => Instance._PlayerLayerMask;

    public static GlobalLayerMask EnemyLayerMask => Instance._EnemyLayerMask;

    public static GlobalLayerMask EnvironmentLayerMask => Instance._EnvironmentLayerMask;

    public static ICondition? SpawnDefaultTowerCondition => Instance._SpawnDefaultTowerCondition;

    public static int DepotTowerCount => Instance._DepotTowerCount;

    public static int BasePlayerMaxHealth => Instance._BasePlayerMaxHealth;

    public static float BasePlayerCriticalChance => Instance._BasePlayerCriticalChance;

    public static float BasePlayerCriticalMultiplier => Instance._BasePlayerCriticalMultiplier;

    public static float BasePlayerMaxShield => Instance._BasePlayerMaxShield;

    public static float BasePlayerDodgeChance => Instance._BasePlayerDodgeChance;

    public static UnitNavigationConfig UnitNavigationConfig => Instance._UnitNavigationConfig;

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_BasePlayerMaxHealth > 0, nameof(_BasePlayerMaxHealth), "must be above 0");
        report.Require(_BasePlayerCriticalMultiplier >= 1, nameof(_BasePlayerCriticalMultiplier), "must be at least 1, or critical hits do less");
    }
}
