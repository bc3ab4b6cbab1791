using Entities.Level.Units;
using Tesk.Modifiers;
using Tesk.Modifiers.Variables;

namespace Entities.Modifiers;

/// <summary>Part of a unit: the unit itself, a tower on the ship, an enemy's weapon.</summary>
public interface IUnitComponent
{
    IUnit? OwnerUnit { get; }
}

public interface IMaxHealthVariableOwner : IModifierReceiver
{
    FloatModifiableVariable MaxHealth { get; }
}

public interface IDamageVariableOwner : IModifierReceiver
{
    FloatModifiableVariable Damage { get; }
}

public interface IAttackSpeedVariableOwner : IModifierReceiver
{
    FloatModifiableVariable AttackSpeed { get; }
}

public interface IProjectileSpeedVariableOwner : IModifierReceiver
{
    FloatModifiableVariable ProjectileSpeed { get; }
}

public interface IDodgeChanceVariableOwner : IModifierReceiver
{
    FloatModifiableVariable DodgeChance { get; }
}

public interface ISplitSpawnProjectileCountVariableOwner : IModifierReceiver
{
    IntModifiableVariable SplitSpawnProjectileCount { get; }
}

public interface IMaxSplitActivationsVariableOwner : IModifierReceiver
{
    IntModifiableVariable MaxSplitActivations { get; }
}

public interface ISplitDamageKeptPctVariableOwner : IModifierReceiver
{
    FloatModifiableVariable SplitDamageKeptPct { get; }
}

public interface ICriticalChanceVariableOwner : IModifierReceiver
{
    FloatModifiableVariable CriticalChance { get; }
}

public interface ICriticalDamageVariableOwner : IModifierReceiver
{
    FloatModifiableVariable CriticalMultiplier { get; }
}

public interface IMaxShieldVariableOwner : IModifierReceiver
{
    FloatModifiableVariable MaxShield { get; }
}

public interface IRunCoinGainVariableOwner : IModifierReceiver
{
    FloatModifiableVariable RunCoinGain { get; }
}

public interface IBuildAreaVariableOwner : IModifierReceiver
{
    IntModifiableVariable BuildArea { get; }
}

public interface IFreeRerollVariableOwner : IModifierReceiver
{
    IntModifiableVariable FreeReroll { get; }
}

public interface ILaserDurationVariableOwner : IModifierReceiver
{
    FloatModifiableVariable LaserDuration { get; }
}

public interface IShopLuckChanceVariableOwner : IModifierReceiver
{
    FloatModifiableVariable ShopLuckChance { get; }
}

public interface IHealthGainVariableOwner : IModifierReceiver
{
    FloatModifiableVariable HealthGain { get; }
}

public interface IShieldGainVariableOwner : IModifierReceiver
{
    FloatModifiableVariable ShieldGain { get; }
}

public interface IMovementSpeedVariableOwner : IModifierReceiver
{
    FloatModifiableVariable MovementSpeed { get; }
}

public interface IBoostAbilityActiveDurationVariableOwner : IModifierReceiver
{
    FloatModifiableVariable BoostAbilityActiveDuration { get; }
}

public interface IBoostAbilityRefillRateVariableOwner : IModifierReceiver
{
    FloatModifiableVariable BoostAbilityRefillRate { get; }
}
