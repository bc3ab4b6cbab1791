using Engine.Localization;
using Engine.Signals;
using Tesk.Modifiers;
using Tesk.Modifiers.Variables;

namespace Entities.Modifiers;

/// <summary>The owner of a behaviour that changes how a run plays: a tower, a skill or the level itself.</summary>
public interface IModBehaviourDefinition
{
    string UniqueID { get; }
}

/// <summary>Creates a separate behaviour for each owner.</summary>
public interface IModBehaviourTemplate
{
    IModBehaviourInstance GenerateInstance(IModBehaviourDefinition definition);

    /// <summary>Sets the variables of a description.</summary>
    void PopulateParams(LocalizedString text, int level);
}

/// <summary>A behaviour that is active in a run, for a single owner.</summary>
public interface IModBehaviourInstance : IModifierReceiver, IDisposable
{
    IModBehaviourDefinition? Definition { get; }

    Signal StateUpdated { get; }

    void Initialize();

    void Terminate();
}

/// <summary>Instances of the same class and definition are equal.</summary>
public abstract class AModBehaviourInstance(IModBehaviourDefinition? definition) : IModBehaviourInstance
{
    private TokenSource _activity;

    public IModBehaviourDefinition? Definition => definition;

    public Signal StateUpdated { get; } = new();

    /// <summary>Lasts from <see cref="Initialize"/> to <see cref="Terminate"/>.</summary>
    protected CancellationToken ActiveToken => _activity.Token;

    public virtual void Initialize()
    {
        foreach (var variable in GetAllModifiableVariables())
            variable.ValueChanged.AddListener(OnStateChangedUpdated, ActiveToken);
    }

    public virtual void Terminate() => _activity.End();

    public IEnumerable<AModifiableVariable> GetAllModifiableVariables()
    {
        var variables = new List<AModifiableVariable>();
        PopulateModifiableVariables(variables);
        return variables;
    }

    public void Dispose()
    {
        StateUpdated.RemoveAllListeners();
        Terminate();
        GC.SuppressFinalize(this);
    }

    public override bool Equals(object? other) =>
        ReferenceEquals(this, other) || (other is AModBehaviourInstance instance && instance.GetType() == GetType() && Equals(instance.Definition, Definition));

    public override int GetHashCode() => Definition?.GetHashCode() ?? 0;

    protected virtual void OnStateChangedUpdated() => StateUpdated.Dispatch();

    protected virtual void PopulateModifiableVariables(List<AModifiableVariable> variables)
    {
    }
}
