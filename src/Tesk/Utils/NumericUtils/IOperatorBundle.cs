using static Tesk.Utils.Helpers.MathHelper;

namespace Tesk.Utils.NumericUtils;

/// <summary>The arithmetic of one kind of number. Factors may be of another kind.</summary>
public interface IOperatorBundle<T>
{
    T Zero { get; }

    T One { get; }

    T Add(T a, T b);

    T Subtract(T a, T b);

    T Multiply(T a, T b);

    /// <summary>A whole number, also for kinds that have decimals.</summary>
    T Multiply(T a, double b, RoundingMode roundingMode);

    /// <inheritdoc cref="Multiply(T, double, RoundingMode)"/>
    T Multiply(T a, float b, RoundingMode roundingMode);

    /// <inheritdoc cref="Multiply(T, double, RoundingMode)"/>
    T Multiply(T a, int b, RoundingMode roundingMode);

    T Multiply(T a, double b);

    T Multiply(T a, float b);

    T Multiply(T a, int b);

    /// <summary>Whole numbers divided by 0 give 0.</summary>
    T Divide(T a, T b);

    T Min(T a, T b);

    /// <summary>0 when there are no values.</summary>
    T Min(T[] values);

    T Max(T a, T b);

    /// <inheritdoc cref="Min(T[])"/>
    T Max(T[] values);

    /// <summary>The remainder with the sign of the first number; of whole numbers by 0 that number itself.</summary>
    T Mod(T a, T b);

    T Floor(T a);

    T Round(T a);

    T Ceil(T a);

    bool Equals(T a, T b);

    int CompareTo(T a, T b);

    T FromInt(int val);

    T FromDouble(double val);
}
