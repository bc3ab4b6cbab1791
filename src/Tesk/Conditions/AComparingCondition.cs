using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace Tesk.Conditions;

/// <summary>Compares a current value, on the left, with a reference value. Without a current value it does not hold.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class AComparingCondition<T> : ICondition
{
    [JsonProperty("activationRule")]
    public ComparisonActivationRule _ActivationRule;

    /// <summary>Reads the rule under its field name; never written.</summary>
    [JsonProperty("_ActivationRule", NullValueHandling = NullValueHandling.Ignore)]
    public ComparisonActivationRule? ActivationRuleMigration
    {
        get => null;
        set => _ActivationRule = value ?? _ActivationRule;
    }

    protected abstract T ActivationValue { get; }

    /// <summary>Null for the natural order of the type.</summary>
    protected virtual IComparer<T>? CustomComparer => null;

    public virtual bool Evaluate() =>
        TryGetValue(out var value) && _ActivationRule.CompareValues(value, ActivationValue, CustomComparer);

    protected abstract bool TryGetValue([MaybeNullWhen(false)] out T value);
}

/// <summary>Compares with a value that the data gives.</summary>
public abstract class AConstComparingCondition<T> : AComparingCondition<T>
{
    [JsonProperty("activationVal")]
    public T _ActivationVal = default!;

    protected override T ActivationValue => _ActivationVal;
}

/// <summary>For whole numbers, such as the days since the first start.</summary>
public abstract class AIntCondition : AConstComparingCondition<int>;

/// <summary>For whole numbers that may grow large, such as seconds of play.</summary>
public abstract class ALongCondition : AConstComparingCondition<long>;

public abstract class AFloatCondition : AConstComparingCondition<float>;
