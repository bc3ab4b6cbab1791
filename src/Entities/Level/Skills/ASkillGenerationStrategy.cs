using Engine.Assets;

namespace Entities.Level.Skills;

/// <summary>Chooses the skills to offer.</summary>
public abstract class ASkillGenerationStrategy : DataAsset
{
    public abstract List<SkillInstance> GenerateSkills(IReadOnlyList<SkillInstance> currentSkills);
}
