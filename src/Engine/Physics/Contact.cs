namespace Engine.Physics;

/// <summary>Two colliders that overlap, the one first that was switched on earlier.</summary>
internal readonly struct Contact : IComparable<Contact>
{
    public Contact(Collider a, Collider b)
    {
        (First, Second) = a.ActivityId < b.ActivityId ? (a, b) : (b, a);
        Key = (long)First.ActivityId << 32 | (uint)Second.ActivityId;
    }

    public Collider First { get; }

    public Collider Second { get; }

    public long Key { get; }

    public int CompareTo(Contact other) => Key.CompareTo(other.Key);
}
