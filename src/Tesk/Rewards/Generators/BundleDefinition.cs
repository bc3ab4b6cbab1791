using Tesk.Serialization;

namespace Tesk.Rewards.Generators;

/// <summary>Grants all of its records together.</summary>
[JsonTypeName("BundleDefinition")]
public sealed class BundleDefinition : ARecordRewardGenerator<GeneratorRecord>
{
    protected override IRewardInstance Generate(bool simplify, IRewardGeneratorContext? context)
    {
        var rewards = _Records.Select(record => record.Generate(simplify: false, context)).OfType<IRewardInstance>();
        return Simplify(RewardUtils.Join([.. rewards]), simplify);
    }
}
