namespace Engine.Physics;

/// <summary>Finds the colliders that may overlap: those that share a cell of the ground.</summary>
internal sealed class Grid
{
    private const float CELL = 2;
    private const int BUCKETS = 4096;

    /// <summary>A collider over more cells is compared with all others instead.</summary>
    private const int MOST_CELLS = 64;

    private readonly int[] _heads = new int[BUCKETS];
    private readonly List<Entry> _entries = [];
    private readonly List<Collider> _wide = [];

    public void FindContacts(List<Collider> colliders, List<Contact> found)
    {
        Array.Fill(_heads, -1);
        _entries.Clear();
        _wide.Clear();
        for (int i = 0; i < colliders.Count; i++)
        {
            var collider = colliders[i];
            foreach (var wide in _wide)
                Compare(wide, collider, found);

            ref readonly var shape = ref collider.Shape;
            var area = new Area(Cell(shape.Min.X), Cell(shape.Min.Z), Cell(shape.Max.X), Cell(shape.Max.Z));
            if (area.Cells <= MOST_CELLS)
            {
                Enter(collider, area, found);
                continue;
            }

            for (int other = 0; other < i; other++)
            {
                if (!_wide.Contains(colliders[other]))
                    Compare(colliders[other], collider, found);
            }

            _wide.Add(collider);
        }
    }

    private static int Cell(float place) => (int)MathF.Floor(Math.Clamp(place, -1e6f, 1e6f) / CELL);

    private static void Compare(Collider a, Collider b, List<Contact> found)
    {
        if (PhysicsWorld.MayTouch(a, b) && a.Shape.Overlaps(b.Shape))
            found.Add(new Contact(a, b));
    }

    private void Enter(Collider collider, Area area, List<Contact> found)
    {
        for (int z = area.MinZ; z <= area.MaxZ; z++)
        {
            for (int x = area.MinX; x <= area.MaxX; x++)
            {
                ref int head = ref _heads[(x * 73856093 ^ z * 19349663) & (BUCKETS - 1)];
                for (int at = head; at >= 0; at = _entries[at].Next)
                {
                    // Two colliders can share several cells; the first one of them counts.
                    var other = _entries[at];
                    if (other.X == x && other.Z == z && x == Math.Max(area.MinX, other.MinX) && z == Math.Max(area.MinZ, other.MinZ))
                        Compare(other.Collider, collider, found);
                }

                _entries.Add(new Entry(collider, x, z, area.MinX, area.MinZ, head));
                head = _entries.Count - 1;
            }
        }
    }

    private readonly record struct Area(int MinX, int MinZ, int MaxX, int MaxZ)
    {
        public long Cells => (MaxX - MinX + 1L) * (MaxZ - MinZ + 1L);
    }

    private readonly record struct Entry(Collider Collider, int X, int Z, int MinX, int MinZ, int Next);
}
