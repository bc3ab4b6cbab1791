namespace Entities.Level.Skills;

/// <summary>The player's choice between two waves: more hull, more damage, or both for a video.</summary>
public enum BoostChoice
{
    Health = 0,
    Damage = 1,
    Both = 2,
}

/// <param name="NewHealth">The ship's health right after the choice.</param>
/// <param name="NewDamageModifier">The value of the damage skill's next level, even if it wasn't chosen.</param>
public sealed record SkillBoostWindowResult(BoostChoice Result, float NewHealth, float NewDamageModifier);
