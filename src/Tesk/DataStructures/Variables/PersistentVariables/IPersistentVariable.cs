namespace Tesk.DataStructures.Variables.PersistentVariables;

/// <summary>A variable whose value outlives the program under its save id.</summary>
public interface IPersistentVariable : IVariable
{
    string SaveID { get; }
}

/// <summary>The same with its type.</summary>
public interface IPersistentVariable<T> : IPersistentVariable, IVariable<T>;

/// <summary>When a variable reads what was saved for it.</summary>
public enum PersistentVariableLoadMode
{
    /// <summary>Read when somebody first asks.</summary>
    OnDemand = 0,
    WhenEnabled = 1,
}
