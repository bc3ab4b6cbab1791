namespace Tesk.Modifiers.Variables;

/// <summary>How a modifier's number changes the value.</summary>
public enum FloatModifierType
{
    /// <summary>Added to the base.</summary>
    Flat = 0,

    /// <summary>Raises base and flat sum; 10 is a tenth more.</summary>
    AdditivePercentage = 1,

    /// <summary>Multiplies the result.</summary>
    Multiplier = 2,

    /// <summary>Raises base and flat sum; 0.1 is a tenth more.</summary>
    AdditiveFraction = 3,
}

/// <summary>Whether one yes is enough for a value with modifiers, or all have to agree.</summary>
public enum BoolEvaluationType
{
    All = 0,
    Any = 1,
}

/// <summary>Tells which modifier a variable has taken in, and from whom, so that it can be taken back.</summary>
public interface IModifierRecord
{
    string? ID { get; }

    IModifierProvider? Provider { get; }
}

/// <summary>What one modifier does to one variable.</summary>
public class ModifierRecord<T>(string? id, T value, IModifierProvider? provider) : IModifierRecord
{
    public string? ID { get; } = id;

    public T Value { get; } = value;

    public IModifierProvider? Provider { get; } = provider;
}

/// <summary>Also keeps whether the number is added, a share or a factor.</summary>
public sealed class FloatModifierRecord(string? id, float value, FloatModifierType type, IModifierProvider? provider)
    : ModifierRecord<float>(id, value, provider)
{
    public FloatModifierType ModifierType { get; } = type;
}
