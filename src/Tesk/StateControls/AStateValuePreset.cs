using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Engine.Objects;

namespace Tesk.StateControls;

/// <summary>One value for one property of whatever target it is applied to. What does not fit is left alone.</summary>
public abstract class AStateValuePreset
{
    public abstract Type TargetType { get; }

    public abstract void ApplyTo(object? target);

    public abstract bool IsValidFor(object? target);

    public abstract bool IsValidForType(Type type);

    public AStateValuePreset GetCopy() => DeepCopy.Of(this);
}

/// <summary>Changes targets of one type and leaves all others alone.</summary>
public abstract class AStateValuePreset<TTarget> : AStateValuePreset where TTarget : class
{
    public override Type TargetType => typeof(TTarget);

    public override void ApplyTo(object? target)
    {
        if (Find(target, out var found))
            ApplyTo(found);
    }

    public override bool IsValidFor(object? target) => Find(target, out _);

    public override bool IsValidForType(Type type) => typeof(TTarget).IsAssignableFrom(type);

    protected abstract void ApplyTo(TTarget target);

    /// <summary>A scene object also stands for its place.</summary>
    private static bool Find(object? target, [NotNullWhen(true)] out TTarget? found)
    {
        found = target as TTarget ?? (target as SceneObject)?.Transform as TTarget;
        return found.Exists();
    }
}

/// <summary>Holds the value that the data gives to one property of a target.</summary>
public abstract class AStateValuePreset<TTarget, TValue> : AStateValuePreset<TTarget> where TTarget : class
{
    public TValue _presetState = default!;

    public TValue PresetState
    {
        get => _presetState;
        set => _presetState = value;
    }
}
