namespace Entities.Skills;

/// <summary>What the player takes between two waves: more hull, more damage, or both for a video.</summary>
public enum BoostChoice
{
    Health = 0,
    Damage = 1,
    Both = 2,
}

/// <param name="NewHealth">Of the ship, right after the choice.</param>
/// <param name="NewDamageModifier">What the damage skill gives, or would give.</param>
public sealed record SkillBoostWindowResult(BoostChoice Result, float NewHealth, float NewDamageModifier);
