using Engine.Objects;
using Entities.Level.Attributes;
using Entities.Level.DamageTypes;
using Entities.Level.HitModifiers;
using Entities.Level.Projectiles;
using Entities.Level.TargetResolvers;

namespace Entities.Level.Attachments;

/// <summary>When a weapon looks for another target.</summary>
public enum RetargetingType
{
    /// <summary>A new target for each shot.</summary>
    Always = 0,
    OnTargetLost = 1,
}

/// <summary>The numbers and parts from which an attachment is set up. Each attachment has its own.</summary>
public interface IAttachmentConfig : IAttributeApplier
{
    float Cooldown { get; }
}

/// <summary>What a hit does: its damage, and all that comes with it.</summary>
public interface IWeaponConfig : IAttachmentConfig
{
    float Damage { get; }

    DamageTypeDefinition? DamageType { get; }

    /// <summary>The weapon's own copies.</summary>
    List<AHitModifier> HitModifiers { get; set; }
}

/// <summary>A weapon that reaches only so far.</summary>
public interface IWeaponWithRangeConfig
{
    /// <summary>1 reaches across the whole field.</summary>
    float WeaponRelativeRange { get; set; }
}

/// <summary>A weapon that chooses at whom it aims.</summary>
public interface ITargetingTowerConfig
{
    ITargetResolver? TargetResolver { get; set; }
}

/// <summary>A weapon that sends something flying: what it is, how fast and how straight.</summary>
public interface IRangedWeaponConfig : IWeaponConfig, ITargetingTowerConfig, IWeaponWithRangeConfig
{
    RetargetingType Retargeting { get; }

    float ProjectileSpeed { get; }

    float DispersionAngle { get; }

    Template<AProjectile> Projectile { get; }
}

/// <summary>A weapon whose beam stays for a while and hits again and again.</summary>
public interface ILaserWeaponConfig : IWeaponConfig, IWeaponWithRangeConfig
{
    /// <summary>Seconds of one shot.</summary>
    float Duration { get; }

    float LaserWidth { get; }

    /// <summary>Seconds between two hits of the beam.</summary>
    float DamageFrequency { get; }
}
