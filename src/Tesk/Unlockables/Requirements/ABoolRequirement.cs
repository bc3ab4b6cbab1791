using Newtonsoft.Json;
using Tesk.Conditions;
using Tesk.Serialization;

namespace Tesk.Unlockables.Requirements;

/// <summary>Met or not, with no progress in between; the rule may turn the answer around.</summary>
public abstract class ABoolRequirement : ARequirement
{
    [JsonProperty]
    public BoolActivationRule _ActivationRule;

    public override void Evaluate(out bool isRequirementMet, out float requirementProgress)
    {
        isRequirementMet = GetValue() == (_ActivationRule == BoolActivationRule.IsTrue);
        requirementProgress = isRequirementMet ? 1 : 0;
    }

    protected abstract bool GetValue();
}

/// <summary>Always met, or never, as its rule says.</summary>
[JsonTypeName("ConstantBooleanRequirement")]
public sealed class ConstantBooleanRequirement : ABoolRequirement
{
    public override void RegisterListeners()
    {
    }

    public override void UnregisterListeners()
    {
    }

    protected override bool GetValue() => true;
}
