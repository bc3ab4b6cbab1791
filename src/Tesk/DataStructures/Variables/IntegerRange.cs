using Engine.Frames;
using Newtonsoft.Json;

namespace Tesk.DataStructures.Variables;

/// <summary>A span between two whole numbers.</summary>
[JsonObject(MemberSerialization.OptIn)]
public struct IntegerRange
{
    [JsonProperty("ll")]
    private int _LowerLimit;

    [JsonProperty("up")]
    private int _UpperLimit;

    public IntegerRange(int lowerLimit, int upperLimit) => (_LowerLimit, _UpperLimit) = (lowerLimit, upperLimit);

    public readonly int LowerLimit => _LowerLimit;

    public readonly int UpperLimit => _UpperLimit;

    public readonly float LinearEvaluateFor(float t) => AsFloats.LinearEvaluateFor(t);

    public readonly float GetRangeRatio(float value) => FloatRange.Ratio(value, _LowerLimit, _UpperLimit);

    /// <summary>The upper limit excluded.</summary>
    public readonly float RandomValueWithinRange() => Chance.Range(_LowerLimit, _UpperLimit);

    /// <summary>A whole number, cut toward zero.</summary>
    public readonly float GetMidPoint() => (int)(((long)_LowerLimit + _UpperLimit) / 2);

    public readonly float ClampValueToRange(float value) => AsFloats.ClampValueToRange(value);

    /// <summary>
    /// Reads the limits as numbers of steps below and above a middle: the middle, the steps up, the steps down. None is
    /// below zero.
    /// </summary>
    public readonly List<int> GetIntegerVariationRange(int middle)
    {
        var values = new List<int> { middle };
        for (int step = 1; step <= _UpperLimit; step++)
            values.Add(middle + step);

        for (int step = 1; step <= _LowerLimit; step++)
            values.Add(Math.Max(0, middle - step));

        return values;
    }

    private readonly FloatRange AsFloats => new(_LowerLimit, _UpperLimit);
}
