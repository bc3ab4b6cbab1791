using Entities.Level.Attacks;
using Entities.Level.Attributes;
using Entities.Level.Projectiles;

namespace Entities.Level.HitModifiers;

/// <summary>
/// What a weapon's hits do beyond damage. Each attachment has its own; all its shots share them, so what counts for one shot is
/// kept on the shot.
/// </summary>
public abstract class AHitModifier : IAttributeApplier
{
    private AttackProcessor? _processor;

    /// <summary>Smaller ones come first.</summary>
    public virtual int Priority => 0;

    /// <summary>The modifier as a rule of one attack.</summary>
    public AttackProcessor Processor => _processor ??= new AttackProcessor(ModifyHit, Priority);

    public virtual void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value) where T : struct
    {
    }

    public abstract void ModifyHit(AttackProcessingData attack);
}

/// <summary>For modifiers that need a shot; a beam has none.</summary>
public abstract class AProjectileHitModifier : AHitModifier
{
    protected abstract string Name { get; }

    public override void ModifyHit(AttackProcessingData attack)
    {
        if (attack.Source is AProjectile projectile)
            ModifyHit(attack, projectile);
        else
            Debug.LogError($"Trying to modify hit with {Name} modifier, but source is not a projectile!");
    }

    protected abstract void ModifyHit(AttackProcessingData attack, AProjectile projectile);
}
