using Newtonsoft.Json;

namespace Tesk.Conditions;

/// <summary>Holds when a text is exactly the given one.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class AStringCondition : ICondition
{
    [JsonProperty]
    public string? ActivationVal;

    public virtual bool Evaluate() => string.Equals(GetValue(), ActivationVal, StringComparison.Ordinal);

    /// <summary>The same, for callers that have a context at hand.</summary>
    public bool Evaluate(object? context) => Evaluate();

    protected abstract string? GetValue();
}
