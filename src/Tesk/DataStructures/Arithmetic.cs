using System.Numerics;

namespace Tesk.DataStructures;

/// <summary>Division that always has an answer for whole numbers; broken numbers follow the platform.</summary>
internal static class Arithmetic
{
    /// <summary>A whole number divided by zero is 0; the smallest one divided by -1 stays as it is.</summary>
    public static T Divide<T>(T dividend, T divisor) where T : INumber<T>
    {
        if (!IsWhole<T>())
            return dividend / divisor;

        if (T.IsZero(divisor))
            return T.Zero;

        return divisor == -T.One ? unchecked(-dividend) : dividend / divisor;
    }

    /// <summary>With the sign of the dividend, which is also the answer for a divisor of zero.</summary>
    public static T Remainder<T>(T dividend, T divisor) where T : IBinaryInteger<T>
    {
        if (T.IsZero(divisor))
            return dividend;

        return divisor == -T.One ? T.Zero : dividend % divisor;
    }

    private static bool IsWhole<T>() where T : INumber<T> => T.IsZero(T.CreateTruncating(.5));
}
