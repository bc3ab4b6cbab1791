using Engine.Frames;

namespace Tesk.DataStructures.MinMax;

/// <summary>Two limits to stay or draw between.</summary>
public struct MinMaxPair(float min, float max)
{
    public float Min = min;
    public float Max = max;

    /// <summary>Both limits included.</summary>
    public readonly float RandomValue => Chance.Range(Min, Max);

    public readonly float Length => Max - Min;

    /// <summary>Min wins when the limits are the wrong way round.</summary>
    public readonly float Clamp(float value) => value < Min ? Min : value > Max ? Max : value;

    /// <summary>Max wins when the limits are the wrong way round.</summary>
    public readonly float Limit(float value) => value > Max ? Max : value < Min ? Min : value;
}
