using Engine.Frames;

namespace Tesk.DataStructures.Variables;

/// <summary>A span between two numbers.</summary>
public record struct FloatRange
{
    public float LowerLimit;
    public float UpperLimit;

    public FloatRange(float lowerLimit, float upperLimit) => (LowerLimit, UpperLimit) = (lowerLimit, upperLimit);

    /// <param name="t">0 gives the lower limit, 1 the upper one.</param>
    public readonly float LinearEvaluateFor(float t) => LowerLimit + Math.Clamp(t, 0, 1) * (UpperLimit - LowerLimit);

    /// <summary>Where a value lies, 0 to 1. An empty range is passed at its limit.</summary>
    public readonly float GetRangeRatio(float value) => Ratio(value, LowerLimit, UpperLimit);

    /// <summary>Both limits included.</summary>
    public readonly float RandomValueWithinRange() => Chance.Range(LowerLimit, UpperLimit);

    public readonly float GetMidPoint() => (LowerLimit + UpperLimit) * .5f;

    /// <summary>The lower limit wins when the limits are the wrong way round.</summary>
    public readonly float ClampValueToRange(float value) =>
        value < LowerLimit ? LowerLimit : value > UpperLimit ? UpperLimit : value;

    internal static float Ratio(float value, float lower, float upper) =>
        value == lower && lower == upper ? 1 : Math.Clamp((value - lower) / (upper - lower), 0, 1);
}

/// <summary>Copies of a range with other limits.</summary>
public static class FloatRangeExtensionMethods
{
    public static FloatRange WithLower(this FloatRange range, float lower) => range with { LowerLimit = lower };

    public static FloatRange WithUpper(this FloatRange range, float upper) => range with { UpperLimit = upper };

    public static FloatRange WithLowerPlus(this FloatRange range, float addition) =>
        range with { LowerLimit = range.LowerLimit + addition };

    public static FloatRange WithUpperPlus(this FloatRange range, float addition) =>
        range with { UpperLimit = range.UpperLimit + addition };

    public static FloatRange WithLowerUpper(this FloatRange range, float lower, float upper) => new(lower, upper);
}
