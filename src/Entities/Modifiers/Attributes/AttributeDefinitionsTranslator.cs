using Engine.Assets;
using Tesk.Saving.DefinitionTranslation;

namespace Entities.Modifiers.Attributes;

/// <summary>All attributes, with a field for each one that the code needs.</summary>
public sealed class AttributeDefinitionsTranslator : ADefinitionsTranslator<AttributeDefinition, AttributeDefinitionsTranslator>
{
    public AttributeDefinition? _Damage;
    public AttributeDefinition? _Cooldown;
    public AttributeDefinition? _ProjectileSpeed;
    public AttributeDefinition? _ProjectileSize;
    [FormerName("_Range")]
    public AttributeDefinition? _RelativeRange;
    public AttributeDefinition? _DispersionAngle;
    public AttributeDefinition? _TargetCount;
    public AttributeDefinition? _DamageFrequency;
    public AttributeDefinition? _SplitSpawnProjectileCount;
    public AttributeDefinition? _SplitActivationCount;
    public AttributeDefinition? _SplitDamageKept;
    public AttributeDefinition? _SweepingAngle;
    public AttributeDefinition? _SweepCount;
    [FormerName("_AttackDuration")]
    [FormerName("_Duration")]
    public AttributeDefinition? _SweepDuration;
    public AttributeDefinition? _FreezeDuration;
    public AttributeDefinition? _PierceCount;
    public AttributeDefinition? _RedirectCount;
    [FormerName("_EffectRadius")]
    public AttributeDefinition? _SplashDamageRadius;
    public AttributeDefinition? _SplashDamageMultiplier;
    public AttributeDefinition? _DotDamage;
    public AttributeDefinition? _DotDuration;
    public AttributeDefinition? _HealthGain;
    public AttributeDefinition? _ShieldGain;
    public AttributeDefinition? _CoinGain;
    public AttributeDefinition? _BurstGain;

    public override void Check(DataReport report)
    {
        base.Check(report);
        foreach (var field in GetType().GetFields().Where(static field => field.FieldType == typeof(AttributeDefinition)))
            report.Require(field.GetValue(this) is not null, field.Name, "the rules ask for this attribute; name its file here");
    }
}
