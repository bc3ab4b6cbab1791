using Newtonsoft.Json;
using Tesk.Serialization;

namespace Tesk.Conditions;

/// <summary>Holds when all, or any, of a list pass. A missing entry passes under all and does not under any.</summary>
public abstract class ACompoundCondition<T> : ABoolCondition
{
    [JsonProperty("Op")]
    public ListConditionMatchType _MatchType;

    public ListConditionMatchType MatchType => _MatchType;

    /// <summary>Reads the match type under its earlier key; never written.</summary>
    [JsonProperty("operator", NullValueHandling = NullValueHandling.Ignore)]
    public ListConditionMatchType? FormerMatchType
    {
        get => null;
        set => _MatchType = value ?? _MatchType;
    }

    protected abstract IEnumerable<T?>? EvaluationCollection { get; }

    protected override bool GetValue()
    {
        var items = EvaluationCollection ?? [];
        return _MatchType switch
        {
            ListConditionMatchType.All => items.All(item => item is null || EvaluationMethod(item)),
            ListConditionMatchType.Any => items.Any(item => item is not null && EvaluationMethod(item)),
            _ => true,
        };
    }

    protected abstract bool EvaluationMethod(T item);
}

/// <summary>Joins conditions in data, so that all of them must hold, or any.</summary>
[JsonTypeName("CompoundCondition")]
public class CompoundCondition : ACompoundCondition<ICondition>
{
    [JsonProperty("Conds")]
    public List<ICondition?> _Conditions = [];

    /// <summary>Reads the list under its earlier key; never written.</summary>
    [JsonProperty("conditions", NullValueHandling = NullValueHandling.Ignore)]
    public List<ICondition?>? FormerConditions
    {
        get => null;
        set => _Conditions = value ?? _Conditions;
    }

    protected override IEnumerable<ICondition?> EvaluationCollection => _Conditions;

    protected override bool EvaluationMethod(ICondition item) => item.Evaluate();
}
