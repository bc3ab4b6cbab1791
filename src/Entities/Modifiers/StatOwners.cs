using Entities.Level.Units;
using Tesk.Modifiers;
using Tesk.Modifiers.Variables;

namespace Entities.Modifiers;

/// <summary>Part of a unit: the unit itself, a tower on the ship, an enemy's weapon.</summary>
public interface IUnitComponent
{
    IUnit? OwnerUnit { get; }
}

/// <summary>The ship and every enemy: how much health they have when they are unhurt.</summary>
public interface IMaxHealthVariableOwner : IModifierReceiver
{
    FloatModifiableVariable MaxHealth { get; }
}

/// <summary>A weapon of a tower or an enemy: how much its shots or beams take away.</summary>
public interface IDamageVariableOwner : IModifierReceiver
{
    FloatModifiableVariable Damage { get; }
}

/// <summary>Every tower, and every weapon of an enemy: at 2 its cooldown is half as long.</summary>
public interface IAttackSpeedVariableOwner : IModifierReceiver
{
    FloatModifiableVariable AttackSpeed { get; }
}

/// <summary>A weapon that fires shots: how fast they fly.</summary>
public interface IProjectileSpeedVariableOwner : IModifierReceiver
{
    FloatModifiableVariable ProjectileSpeed { get; }
}

/// <summary>The ship: what share of the hits on it miss.</summary>
public interface IDodgeChanceVariableOwner : IModifierReceiver
{
    FloatModifiableVariable DodgeChance { get; }
}

/// <summary>Shots that split: how many new ones come of one.</summary>
public interface ISplitSpawnProjectileCountVariableOwner : IModifierReceiver
{
    IntModifiableVariable SplitSpawnProjectileCount { get; }
}

/// <summary>Shots that split: how often they and their parts can do so.</summary>
public interface IMaxSplitActivationsVariableOwner : IModifierReceiver
{
    IntModifiableVariable MaxSplitActivations { get; }
}

/// <summary>Shots that split: what share of the damage is left after each time.</summary>
public interface ISplitDamageKeptPctVariableOwner : IModifierReceiver
{
    FloatModifiableVariable SplitDamageKeptPct { get; }
}

/// <summary>The ship and each weapon: for a hit of the player both chances are added.</summary>
public interface ICriticalChanceVariableOwner : IModifierReceiver
{
    FloatModifiableVariable CriticalChance { get; }
}

/// <summary>The ship and each weapon: a critical hit of the player is multiplied by both.</summary>
public interface ICriticalDamageVariableOwner : IModifierReceiver
{
    FloatModifiableVariable CriticalMultiplier { get; }
}

/// <summary>The ship: how much its shield holds.</summary>
public interface IMaxShieldVariableOwner : IModifierReceiver
{
    FloatModifiableVariable MaxShield { get; }
}

/// <summary>The run: by how much its coins are multiplied.</summary>
public interface IRunCoinGainVariableOwner : IModifierReceiver
{
    FloatModifiableVariable RunCoinGain { get; }
}

/// <summary>The run: how many cells of the board are open beyond the ship's own.</summary>
public interface IBuildAreaVariableOwner : IModifierReceiver
{
    IntModifiableVariable BuildArea { get; }
}

/// <summary>The button for new cards: how often in a run it costs nothing.</summary>
public interface IFreeRerollVariableOwner : IModifierReceiver
{
    IntModifiableVariable FreeReroll { get; }
}

/// <summary>A weapon with beams: how many seconds a beam lasts, or one of its sweeps.</summary>
public interface ILaserDurationVariableOwner : IModifierReceiver
{
    FloatModifiableVariable LaserDuration { get; }
}

/// <summary>The cards of a run: how likely each is to hold a tower of the second tier.</summary>
public interface IShopLuckChanceVariableOwner : IModifierReceiver
{
    FloatModifiableVariable ShopLuckChance { get; }
}

/// <summary>A tower that repairs the ship: how much health it gives each time.</summary>
public interface IHealthGainVariableOwner : IModifierReceiver
{
    FloatModifiableVariable HealthGain { get; }
}

/// <summary>A tower that charges the shield: how much it gives each time.</summary>
public interface IShieldGainVariableOwner : IModifierReceiver
{
    FloatModifiableVariable ShieldGain { get; }
}

public interface IMovementSpeedVariableOwner : IModifierReceiver
{
    FloatModifiableVariable MovementSpeed { get; }
}

/// <summary>The boost: how many seconds it lasts when it is full.</summary>
public interface IBoostAbilityActiveDurationVariableOwner : IModifierReceiver
{
    FloatModifiableVariable BoostAbilityActiveDuration { get; }
}

/// <summary>The boost: how many seconds of it come back in each second of battle without it.</summary>
public interface IBoostAbilityRefillRateVariableOwner : IModifierReceiver
{
    FloatModifiableVariable BoostAbilityRefillRate { get; }
}
