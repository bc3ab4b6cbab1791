using Engine.Assets;
using Engine.Objects;

namespace Tesk.Conditions.Shared;

/// <summary>One condition for many places.</summary>
public sealed class SharedConditionSO : DataAsset
{
    public ICondition? Condition;
}

/// <summary>Asks a shared condition. A missing one does not hold.</summary>
public sealed class SharedCondition : ICondition
{
    public SharedConditionSO? _conditionSO;

    public bool Evaluate()
    {
        if (_conditionSO.Exists() && _conditionSO.Condition is { } condition)
            return condition.Evaluate();

        Debug.LogError("Condition missing!");
        return false;
    }
}
