using Engine.Assets;
using Entities.Level.Attributes;
using Entities.Level.DamageTypes;

namespace Entities.Level.Units.Effects;

/// <summary>One application of an effect to a unit: how strong, how long, by whom.</summary>
public abstract class AEffectData : IAttributeApplier
{
    /// <summary>The tower behind it, for effects that come with a hit.</summary>
    public object? Source { get; private set; }

    public DamageTypeDefinition? DamageType { get; private set; }

    /// <summary>Seconds since it was applied.</summary>
    public float CurrentTime { get; private set; }

    public abstract bool IsExpired { get; }

    public virtual void Advance(float deltaTime) => CurrentTime += deltaTime;

    public void Initialize(object? source, DamageTypeDefinition? damageType) => (Source, DamageType) = (source, damageType);

    public virtual void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value) where T : struct
    {
    }

    /// <summary>A fresh one that has not run yet.</summary>
    public AEffectData GetCopy()
    {
        var copy = DeepCopy.Of(this);
        copy.Initialize(Source, DamageType);
        return copy;
    }
}

/// <summary>For how long an enemy can neither move nor fight.</summary>
public sealed class FreezeEffectData : AEffectData
{
    public float _Duration = 1;

    public override bool IsExpired => CurrentTime >= _Duration;

    public override void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value)
    {
        if (attributeDefinition == AttributeDefinition.FreezeDuration && value is float duration)
            _Duration = duration;
    }
}

/// <summary>For effects that act every so often until something ends them.</summary>
public abstract class ATickingEffectData : AEffectData
{
    public AEffectExpiration? _Expiration = new DurationEffectExpiration();
    public float _ApplyInterval = 1;

    /// <summary>Seconds since it last acted, or since it began.</summary>
    public float TimeSinceApply { get; set; }

    public bool IsDue => TimeSinceApply > _ApplyInterval;

    public override bool IsExpired => _Expiration?.IsExpired(this) == true;

    public override void Advance(float deltaTime)
    {
        base.Advance(deltaTime);
        TimeSinceApply += deltaTime;
    }
}

/// <summary>A burn: it takes some health every so often.</summary>
public sealed class DamageOverTimeEffectData : ATickingEffectData
{
    public float _DamagePerSecond = 2;

    public override void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value)
    {
        if (value is not float number)
            return;

        if (attributeDefinition == AttributeDefinition.DotDamage)
            _DamagePerSecond = number;
        else if (attributeDefinition == AttributeDefinition.DotDuration && _Expiration is DurationEffectExpiration duration)
            duration._Duration = number;
    }
}

/// <summary>A repair: it gives back a share of the whole health every so often.</summary>
public sealed class HealthRegenEffectData : ATickingEffectData
{
    public float _HealthPercentagePerSecond = 2;
}
