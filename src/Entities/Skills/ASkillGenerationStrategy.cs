using Engine.Assets;

namespace Entities.Skills;

/// <summary>Chooses the skills that are offered.</summary>
public abstract class ASkillGenerationStrategy : DataAsset
{
    public abstract List<SkillInstance> GenerateSkills(IReadOnlyList<SkillInstance> currentSkills);
}
