namespace Tesk.DataStructures.Variables;

/// <summary>A variable that starts each run with its authored value.</summary>
public abstract class ASimpleVariable<T> : AVariable<T>
{
    public T _InitialValue = default!;

    public delegate void OnValueChangedDelegate(AVariable<T> variable, T oldValue);

    /// <summary>After the listeners of the plain change event.</summary>
    public event OnValueChangedDelegate? OnValueChangedEvent;

    public T InitialValue
    {
        get => _InitialValue;
        set => _InitialValue = value;
    }

    public override T GetValue() => _value;

    public override void SetValue(T value)
    {
        if (EqualityComparer<T>.Default.Equals(value, _value))
            return;

        var oldValue = _value;
        _value = value;
        DispatchChangeEvent(oldValue);
    }

    public override void ForceUpdate() => DispatchChangeEvent(GetValue());

    public override void Clear()
    {
        base.Clear();
        OnValueChangedEvent = null;
        ApplyInitialValue();
    }

    /// <summary>Calls back at once with the current value and after each change with the old one.</summary>
    public void RegisterAutoUpdate(OnValueChangedDelegate callback)
    {
        OnValueChangedEvent -= callback;
        OnValueChangedEvent += callback;
        callback(this, Value);
    }

    public void UnregisterAutoUpdate(OnValueChangedDelegate callback) => OnValueChangedEvent -= callback;

    public override string ToString() => Value?.ToString() ?? "";

    /// <summary>Tells nobody.</summary>
    protected void ApplyInitialValue() => _value = Copy(_InitialValue);

    /// <summary>Values that can change inside are copied, so that the authored one stays as it is.</summary>
    protected virtual T Copy(T value) => value;

    protected virtual void DispatchChangeEvent(T oldValue)
    {
        DispatchChangeEvent();
        OnValueChangedEvent?.Invoke(this, oldValue);
    }

    protected override void PlayModeStarted()
    {
        base.PlayModeStarted();
        ApplyInitialValue();
    }
}
