namespace Entities.Pooling;

/// <summary>Hears when its object leaves a pool and when it comes back.</summary>
public interface IPooledObject
{
    void OnSpawned();

    void OnDespawned();
}

public static class PoolIDs
{
    public const string REWARD_EFFECT_POOL_ID = "RewardEffectPool";
    public const string VITAL_NUMBERS_POOL_ID = "VitalNumbersPool";
}
