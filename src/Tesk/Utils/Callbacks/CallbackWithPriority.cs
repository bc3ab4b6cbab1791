namespace Tesk.Utils.Callbacks;

/// <summary>Lower numbers run earlier; any number between these will do as well.</summary>
public enum CallbackPriority
{
    MaxPriority = -1000,
    HighPriority = -500,
    StandardPriority = 0,
    LowPriority = 500,
    VeryLowPriority = 1000,
}

/// <summary>A call that waits for its turn in a <see cref="CallbackPromise"/>.</summary>
public readonly record struct CallbackWithPriority(Action? Callback, int Priority) : IComparable<CallbackWithPriority>
{
    public CallbackWithPriority(Action? callback, CallbackPriority priority) : this(callback, (int)priority)
    {
    }

    /// <summary>Equal priorities stand in an order that is steady but has no meaning.</summary>
    public int CompareTo(CallbackWithPriority other) =>
        Priority != other.Priority ? Priority.CompareTo(other.Priority) : GetHashCode().CompareTo(other.GetHashCode());
}
