using System.Numerics;
using Entities.Level.DamageTypes;
using Entities.Level.Towers;
using Entities.Level.Units;

namespace Entities.Level.Attacks;

/// <summary>What deals damage: a shot, a beam, a burn.</summary>
public interface IDamageSource
{
    /// <summary>The tower behind it; null for enemies and for effects.</summary>
    TowerController? ParentTower { get; }
}

/// <summary>An attack as the attacker describes it. A shot uses one for its whole flight.</summary>
public sealed class AttackInfo(float baseDamage, IDamageSource? source, int collisionMask, DamageTypeDefinition? damageType)
{
    public IDamageSource? Source { get; set; } = source;

    public float BaseDamage { get; set; } = baseDamage;

    /// <summary>The layers that the attack may hit.</summary>
    public int CollisionMask { get; set; } = collisionMask;

    public DamageTypeDefinition? DamageType { get; set; } = damageType;

    /// <summary>For attackers that use one description again and again.</summary>
    public AttackInfo Set(float baseDamage, IDamageSource? source, int collisionMask, DamageTypeDefinition? damageType)
    {
        (BaseDamage, Source, CollisionMask, DamageType) = (baseDamage, source, collisionMask, damageType);
        return this;
    }
}

/// <summary>One attack while it is worked out. Processors change it freely.</summary>
public sealed class AttackProcessingData
{
    public IUnit? Attacker;
    public IDamageable Target = null!;
    public IDamageSource? Source;
    public Vector3 Position;

    /// <summary>As the attacker gave it; nothing changes it.</summary>
    public float BaseDamage;

    public float Damage;
    public int CollisionMask;
    public DamageTypeDefinition? DamageType;

    /// <summary>The hit is swallowed: nothing is dealt and nothing shown.</summary>
    public bool Ignore;

    public bool IsDodge;
    public bool IsCritical;

    /// <summary>Makes it a new attack: the level uses one object for many.</summary>
    public void Begin(IUnit? attacker, IDamageable target, AttackInfo attack, Vector3? position)
    {
        (Attacker, Target, Source, DamageType, CollisionMask) = (attacker, target, attack.Source, attack.DamageType, attack.CollisionMask);
        Position = position ?? target.Position;
        BaseDamage = Damage = attack.BaseDamage;
        Ignore = IsDodge = IsCritical = false;
    }

    /// <summary>Lets go of all that took part: the object waits for its next attack longer than a battlefield lives.</summary>
    public void End() => (Attacker, Target, Source) = (null, null!, null);
}
