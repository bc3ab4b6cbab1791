namespace Tesk.Conditions;

/// <summary>A further demand that code makes on a <see cref="ConditionEvaluator"/> for a while.</summary>
public delegate bool EvaluateCondition();

/// <summary>A condition that code may tighten for a while, with an answer for when it fails.</summary>
public sealed class ConditionEvaluator
{
    public bool defaultValue;
    public ICondition? condition;

    private readonly List<EvaluateCondition> _temporaryConditions = [];

    public void RegisterCondition(EvaluateCondition callback) => _temporaryConditions.Add(callback);

    public void UnregisterCondition(EvaluateCondition callback) => _temporaryConditions.Remove(callback);

    public bool Evaluate()
    {
        try
        {
            return _temporaryConditions.All(callback => callback()) && (condition?.Evaluate() ?? defaultValue);
        }
        catch (Exception failure)
        {
            Debug.LogError("Evaluation of condition failed, returning default value!");
            Debug.LogException(failure);
            return defaultValue;
        }
    }
}
