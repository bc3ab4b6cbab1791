namespace Tesk.DataStructures.Variables.PersistentVariables;

/// <summary>A variable whose value outlives the program under its save id.</summary>
public interface IPersistentVariable : IVariable
{
    string SaveID { get; }
}

public interface IPersistentVariable<T> : IPersistentVariable, IVariable<T>;

public enum PersistentVariableLoadMode
{
    /// <summary>Read when somebody first asks.</summary>
    OnDemand = 0,
    WhenEnabled = 1,
}
