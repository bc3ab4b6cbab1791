using Engine.Signals;
using Newtonsoft.Json;
using Tesk.Conditions;

namespace Tesk.Unlockables.Requirements;

/// <summary>
/// A condition that also knows how far the player is and tells when that may have changed. Whoever follows it registers
/// its listeners, listens to the signal and evaluates anew at each.
/// </summary>
public interface IRequirement : ICondition
{
    /// <summary>Null when it never changes by itself.</summary>
    Signal? StateChangedSignal { get; }

    void RegisterListeners();

    void UnregisterListeners();

    /// <param name="requirementProgress">0 to 1.</param>
    void Evaluate(out bool isRequirementMet, out float requirementProgress);
}

/// <summary>Tells its followers when the answer may have changed.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class ARequirement : IRequirement
{
    public Signal StateChangedSignal { get; } = new();

    public bool Evaluate()
    {
        Evaluate(out bool isMet, out _);
        return isMet;
    }

    public abstract void Evaluate(out bool isRequirementMet, out float requirementProgress);

    /// <summary>
    /// Starts to listen to what changes the value, and calls <see cref="DispatchStateChanged"/> then.
    /// </summary>
    public abstract void RegisterListeners();

    public abstract void UnregisterListeners();

    protected void DispatchStateChanged() => StateChangedSignal.Dispatch();
}
