using Tesk.Serialization;

namespace Tesk.Conditions;

/// <summary>Always, or never.</summary>
[JsonTypeName("ConstantBooleanCondition")]
[FormerJsonTypeName("SimpleCondition")]
public sealed class ConstantBooleanCondition : ABoolCondition
{
    protected override bool GetValue() => true;
}
