using Tesk.DataStructures.Variables;

namespace Tesk.Saving;

/// <summary>Changes a variable and asks for its save in one call.</summary>
public static class SavedVariablesExtensions
{
    /// <summary>Sets a variable and asks for its save. The value that it holds already does neither.</summary>
    public static void SetValueAndDirty<T>(this AVariable<T> variable, T value, DirtyFlag dirtyFlag)
    {
        if (EqualityComparer<T>.Default.Equals(variable.GetValue(), value))
            return;

        variable.SetValue(value);
        (variable as IDirtyFlag)?.SetDirty(dirtyFlag);
    }
}
