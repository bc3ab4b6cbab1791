using System.Diagnostics.CodeAnalysis;

namespace Tesk.DataStructures.Observables;

/// <summary>Fronts a value that lives elsewhere. Each write is told, also one that changes nothing.</summary>
public class ObservableProperty<T> : AObservable<T>
{
    private Getter<T>? _getter;
    private Setter<T>? _setter;

    public ObservableProperty(Getter<T>? getter, Setter<T>? setter) => MapAccessors(getter, setter);

    public void MapAccessors(Getter<T>? getter, Setter<T>? setter) => (_getter, _setter) = (getter, setter);

    public bool TryGetValue([MaybeNullWhen(false)] out T value)
    {
        value = _getter is null ? default : _getter();
        return _getter is not null;
    }

    /// <summary>Writes without telling anybody.</summary>
    public bool TrySetValue(T value)
    {
        _setter?.Invoke(value);
        return _setter is not null;
    }

    protected override T GetValue() => _getter!.Invoke();

    protected override bool SetValue(T newValue)
    {
        _setter!.Invoke(newValue);
        return true;
    }

    /// <summary>The value belongs to somebody else and stays.</summary>
    protected override void Reset() => MapAccessors(null, null);
}
