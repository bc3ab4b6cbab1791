namespace Entities.Utils.Functions;

/// <summary>Holds for values below its bound, from where the one before it ends.</summary>
public abstract class ARangeListElement
{
    public float _RangeTo = float.PositiveInfinity;

    public float RangeTo => _RangeTo;
}

/// <summary>The value that holds within one range.</summary>
public class RangeListElement<T> : ARangeListElement
{
    public T _Value = default!;

    public T Value => _Value;
}

/// <summary>Finds the range into which a value falls.</summary>
public static class RangeListExtensions
{
    /// <summary>Null when the value reaches every bound.</summary>
    public static T? GetElementForValue<T>(this IEnumerable<T> elements, double value) where T : ARangeListElement =>
        elements.FirstOrDefault(element => element.RangeTo > value);
}
