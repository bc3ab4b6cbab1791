using Engine.Assets;

namespace Entities.Skills;

/// <summary>What the player can choose between waves: more hull or more damage.</summary>
public sealed class SkillBoostConfig : DataAsset
{
    /// <summary>Of the whole hull.</summary>
    public float _BoostHealthFraction = .1f;
    public SkillDefinition _BoostDamageSkill = null!;

    public float BoostHealthFraction => _BoostHealthFraction;

    public SkillDefinition BoostDamageSkill => _BoostDamageSkill;
}
