namespace Tesk.Utils.Helpers;

/// <summary>Takes the elements of one list out of another.</summary>
public static class ListHelper
{
    /// <summary>
    /// Removes the listed elements, and nulls with them. A shorter list takes out one element for each of its entries, a
    /// longer one takes out all that are equal.
    /// </summary>
    /// <returns>How many were removed.</returns>
    public static int RemoveUnion<T>(List<T?>? srcList, List<T?>? itemsToRemoveList) where T : class
    {
        if (srcList is not { Count: > 0 } || itemsToRemoveList is not { Count: > 0 })
            return 0;

        if (itemsToRemoveList.Count >= srcList.Count)
            return srcList.RemoveAll(item => item is null || itemsToRemoveList.Contains(item));

        foreach (var item in itemsToRemoveList)
        {
            int index = srcList.IndexOf(item);
            if (index >= 0)
                srcList[index] = null;
        }

        return srcList.RemoveAll(item => item is null);
    }
}
