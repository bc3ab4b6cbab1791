using System.Numerics;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Comparisons of numbers: nearly equal, and between two limits.</summary>
public static class MathExtensions
{
    /// <summary>Equal but for what calculating with floats adds.</summary>
    public static bool Approximately(this float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    /// <summary>Both ends included.</summary>
    public static bool InRange<T>(this T value, T min, T max) where T : INumber<T> => min <= value && value <= max;
}
