using Newtonsoft.Json;
using Tesk.Conditions;
using Tesk.Serialization;

namespace Tesk.Unlockables.Requirements;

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
