using Engine.Physics;
using Entities.Level.Attacks;
using Entities.Level.DamageTypes;
using Entities.Level.Towers;
using Entities.Level.Units;
using Entities.Modifiers;
using Tesk.Modifiers.Variables;

namespace Entities.Level.Attachments;

/// <summary>A weapon as it is seen by its shots, and by whoever reckons what a hit does.</summary>
public interface IWeaponController : IAttachmentController, IUnitComponent, IDamageSource
{
    FloatModifiableVariable Damage { get; }

    FloatModifiableVariable CriticalChance { get; }

    FloatModifiableVariable CriticalMultiplier { get; }

    DamageTypeDefinition? DamageType { get; }
}

/// <summary>An attachment that does damage. Skills and talents change its strength and its luck during a run.</summary>
public abstract class AWeaponController<TConfig> : AAttachmentController<TConfig>, IWeaponController,
    IDamageVariableOwner, ICriticalChanceVariableOwner, ICriticalDamageVariableOwner
    where TConfig : class, IWeaponConfig
{
    /// <summary>Seconds from one look round for a target to the next.</summary>
    protected const float FIND_TARGET_INTERVAL = .1f;

    public FloatModifiableVariable Damage { get; } = new();

    /// <summary>Comes on top of the ship's.</summary>
    public FloatModifiableVariable CriticalChance { get; } = new();

    /// <summary>Multiplies the ship's.</summary>
    public FloatModifiableVariable CriticalMultiplier { get; } = new();

    public DamageTypeDefinition? DamageType => Config?.DamageType;

    protected int TargetMask => OwnerUnit?.TargetCollisionMask ?? 0;

    public override IEnumerable<AModifiableVariable> GetAllModifiableVariables() => [AttackSpeed, Damage, CriticalChance, CriticalMultiplier];

    protected override void Initialize(TConfig config, TowerController? parentTower)
    {
        base.Initialize(config, parentTower);
        Damage.BaseValue = config.Damage;
        CriticalChance.BaseValue = 0;
        CriticalMultiplier.BaseValue = 1;
    }

    protected bool IsInRange(IUnit? unit, float relativeRange) =>
        unit is not null && OwnerUnit is not null && LevelInstance is { } level
        && MathF.Abs(OwnerUnit.GetFrontPosition().Z - unit.GetFrontPosition().Z) / level.ArenaSize <= relativeRange;
}

/// <summary>Strikes once by ramming; its owner dies of it.</summary>
public sealed class TouchDamageWeapon : AWeaponController<IWeaponConfig>, ITriggerListener
{
    private bool _destroySelfRequested;

    public override void ResetCooldown()
    {
    }

    public void OnTriggerEnter(Collider other)
    {
        if (_destroySelfRequested || OwnerUnit is null || (TargetMask & 1 << other.Object.Layer) == 0)
            return;

        if (other.Object.FindAbove<IDamageable>() is { } target)
            LevelManager?.InitiateAttack(OwnerUnit, target, new AttackInfo(Damage, this, TargetMask, DamageType));

        _destroySelfRequested = true;
        OwnerUnit.Die();
    }

    public void OnTriggerExit(Collider other)
    {
    }
}
