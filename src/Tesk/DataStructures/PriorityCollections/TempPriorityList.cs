namespace Tesk.DataStructures.PriorityCollections;

/// <summary>A priority list from a pool: take it, fill it, walk it and dispose it within one call.</summary>
public sealed class TempPriorityList<T> : PriorityList<T>, IDisposable where T : IComparable<T>
{
    /// <summary>A list that grew beyond this is not kept.</summary>
    public const int MaxCapacity = ListPool<TempPriorityList<T>, T>.MAX_CAPACITY;

    private static readonly ListPool<TempPriorityList<T>, T> _pool = new();

    public static TempPriorityList<T> GetList(int capacity = 0) => _pool.Take(capacity);

    public static TempPriorityList<T> GetList(IEnumerable<T> items)
    {
        ArgumentNullException.ThrowIfNull(items);
        var list = _pool.Take(0);
        foreach (var item in items)
            list.Add(item);

        return list;
    }

    public void Dispose() => _pool.Return(this);
}

/// <summary>The same for items with a float priority beside them.</summary>
public sealed class TempFloatPriorityListT<T> : FloatPriorityListT<T>, IDisposable
{
    private static readonly ListPool<TempFloatPriorityListT<T>, FloatPriorityItemT<T>> _pool = new();

    public static TempFloatPriorityListT<T> GetList(int capacity = 0) => _pool.Take(capacity);

    public static TempFloatPriorityListT<T> GetList(IEnumerable<FloatPriorityItemT<T>> items)
    {
        var list = _pool.Take(0);
        list.AddRange(items);
        return list;
    }

    public void Dispose() => _pool.Return(this);
}

/// <summary>A few idle lists, so that scratch lists cost nothing in a steady frame. Safe from any thread.</summary>
internal sealed class ListPool<TList, T> where TList : List<T>, new()
{
    public const int MAX_CAPACITY = 512;

    private const int MAX_IDLE = 10;

    private readonly Stack<TList> _idle = new(MAX_IDLE);

    public TList Take(int capacity)
    {
        TList? list;
        lock (_idle)
            _idle.TryPop(out list);

        list ??= new TList();
        list.EnsureCapacity(capacity);
        return list;
    }

    public void Return(TList list)
    {
        list.Clear();
        if (list.Capacity > MAX_CAPACITY)
            return;

        lock (_idle)
        {
            if (_idle.Count < MAX_IDLE)
                _idle.Push(list);
        }
    }
}
