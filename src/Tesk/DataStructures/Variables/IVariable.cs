namespace Tesk.DataStructures.Variables;

/// <summary>A shared value that tells its changes, seen without its type.</summary>
public interface IVariable
{
    event Action<IVariable>? OnBaseChangedEvent;

    object? GetObjectValue();

    /// <summary>Fails when the value is of another type.</summary>
    void SetObjectValue(object? value);
}

/// <summary>The same with its type.</summary>
public interface IVariable<T> : IVariable
{
    event Action<IVariable<T>>? OnChangedEvent;

    T Value
    {
        get => GetValue();
        set => SetValue(value);
    }

    T GetValue();

    void SetValue(T value);
}
