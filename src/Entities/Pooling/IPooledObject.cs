namespace Entities.Pooling;

/// <summary>Hears when its object leaves a pool and when it comes back.</summary>
public interface IPooledObject
{
    void OnSpawned();

    void OnDespawned();
}

/// <summary>The pools that are found by name: stars around new rewards, and numbers above units.</summary>
public static class PoolIDs
{
    public const string REWARD_EFFECT_POOL_ID = "RewardEffectPool";
    public const string VITAL_NUMBERS_POOL_ID = "VitalNumbersPool";
}
