namespace Tesk.SequenceActions;

/// <summary>
/// Actions that run side by side. They may come and go while they are updated: none is left out then, and none is
/// updated twice.
/// </summary>
internal sealed class ActionList<T> where T : class, ISequenceAction
{
    private readonly List<T> _actions = [];

    // The place that a pass looks at next.
    private int _next;

    public int Count => _actions.Count;

    public T this[int index] => _actions[index];

    public void Insert(int index, T action)
    {
        _actions.Insert(index, action);
        if (index < _next)
            _next++;
    }

    public bool Contains(T action) => _actions.Contains(action);

    public void Add(T action) => _actions.Add(action);

    public bool Remove(T action)
    {
        int index = _actions.IndexOf(action);
        if (index < 0)
            return false;

        _actions.RemoveAt(index);
        if (index < _next)
            _next--;

        return true;
    }

    /// <summary>For calls that may change the list.</summary>
    public T[] Copy() => [.. _actions];

    /// <summary>Updates one action, and disposes it when it has ended or failed.</summary>
    /// <returns>Whether it goes on.</returns>
    public bool Update(T action, float deltaTime)
    {
        if (action is { IsActive: true, IsCompleted: false } && action.TryUpdate(deltaTime) && !action.IsCompleted)
            return true;

        Remove(action);
        action.Dispose();
        return false;
    }

    /// <summary>Actions that are added meanwhile take part at once.</summary>
    public void UpdateAll(float deltaTime)
    {
        for (_next = 0; _next < _actions.Count;)
            Update(_actions[_next++], deltaTime);
    }

    /// <summary>From the last action to the first; those that are added meanwhile wait for the next pass.</summary>
    public void UpdateAllBackwards(float deltaTime)
    {
        for (_next = _actions.Count; _next > 0;)
            Update(_actions[--_next], deltaTime);
    }
}
