namespace Tesk.Utils.Helpers;

/// <summary>Changes lists in place: cuts or fills them, moves and sorts their elements, takes out those of another list.</summary>
public static class ListExtensions
{
    public static bool IsIndexInRange<T>(this IReadOnlyList<T>? list, int index) =>
        list is not null && index >= 0 && index < list.Count;

    /// <summary>Cuts the list or fills it up with default values.</summary>
    public static void SetCount<T>(this List<T?> list, int count)
    {
        if (list.Count > count)
            list.RemoveRange(count, list.Count - count);

        while (list.Count < count)
            list.Add(default);
    }

    /// <summary>Moves one element; those between make room.</summary>
    public static void Shift<T>(this IList<T> list, int fromIndex, int toIndex)
    {
        int step = Math.Sign(toIndex - fromIndex);
        for (int at = fromIndex; at != toIndex; at += step)
            (list[at], list[at + step]) = (list[at + step], list[at]);
    }

    /// <summary>Sorts any list in place; equal elements may change their order.</summary>
    public static void Sort<T>(this IList<T> list, Comparison<T> comparison)
    {
        var sorted = list.ToArray();
        Array.Sort(sorted, comparison);
        for (int i = 0; i < sorted.Length; i++)
            list[i] = sorted[i];
    }

    /// <inheritdoc cref="ListHelper.RemoveUnion{T}"/>
    public static int RemoveUnion<T>(this List<T?>? srcList, List<T?>? itemsToRemoveList) where T : class =>
        ListHelper.RemoveUnion(srcList, itemsToRemoveList);

    /// <summary>Calls all that are there, in order.</summary>
    public static void InvokeAll(this IReadOnlyList<Action?>? callbacks)
    {
        for (int i = 0; i < callbacks?.Count; i++)
            callbacks[i]?.Invoke();
    }
}
