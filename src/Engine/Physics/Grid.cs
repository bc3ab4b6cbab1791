using System.Numerics;

namespace Engine.Physics;

/// <summary>Finds the colliders that overlap: only those that share a cell of the ground are compared.</summary>
internal sealed class Grid
{
    private const float CELL = 2;
    private const int BUCKETS = 1024;

    /// <summary>A collider over more cells is compared with all others instead.</summary>
    private const int MOST_CELLS = 64;

    private readonly int[] _heads = new int[BUCKETS];
    private readonly List<Collider> _wide = [];
    private Entry[] _entries = new Entry[BUCKETS];
    private int _count;

    /// <summary>A bit for each layer that has entered.</summary>
    private int _layers;

    /// <param name="touchable">For each layer the bits of those that it notices.</param>
    public void FindContacts(List<Collider> colliders, int[] touchable, List<Contact> found)
    {
        int before = _count;
        Array.Fill(_heads, -1);
        _count = _layers = 0;
        _wide.Clear();
        for (int i = 0; i < colliders.Count; i++)
        {
            var collider = colliders[i];
            int noticed = touchable[collider.Object.Layer];
            foreach (var wide in _wide)
                Compare(wide, collider, noticed, found);

            ref readonly var shape = ref collider.Shape;
            var area = new Area(Cell(shape.Min.X), Cell(shape.Min.Z), Cell(shape.Max.X), Cell(shape.Max.Z));
            if (area.Cells <= MOST_CELLS)
            {
                Enter(collider, area, noticed, found);
                continue;
            }

            for (int other = 0; other < i; other++)
            {
                if (!_wide.Contains(colliders[other]))
                    Compare(colliders[other], collider, noticed, found);
            }

            _wide.Add(collider);
        }

        // What is gone must not stay in memory, and the whole board with it.
        if (_count < before)
            Array.Clear(_entries, _count, before - _count);
    }

    private static int Cell(float place) => (int)MathF.Floor(Math.Clamp(place, -1e6f, 1e6f) / CELL);

    private static void Compare(Collider other, Collider collider, int noticed, List<Contact> found)
    {
        if ((noticed & 1 << other.Object.Layer) != 0 && (other.IsTrigger || collider.IsTrigger) && other.Shape.Overlaps(collider.Shape))
            found.Add(new Contact(other, collider));
    }

    private void Enter(Collider collider, Area area, int noticed, List<Contact> found)
    {
        int layer = collider.Object.Layer;
        noticed &= _layers;
        _layers |= 1 << layer;
        for (int z = area.MinZ; z <= area.MaxZ; z++)
        {
            for (int x = area.MinX; x <= area.MaxX; x++)
            {
                for (int left = noticed; left != 0; left &= left - 1)
                    CompareInCell(x, z, BitOperations.TrailingZeroCount(left), collider, area, found);

                if (_count == _entries.Length)
                    Array.Resize(ref _entries, 2 * _count);

                ref int head = ref Head(x, z, layer);
                _entries[_count] = new Entry(collider, layer, x, z, area.MinX, area.MinZ, head);
                head = _count++;
            }
        }
    }

    /// <summary>Each layer has its own chain in a cell, so that a crowd costs nothing to those who don't notice it.</summary>
    private ref int Head(int x, int z, int layer) => ref _heads[(x + z * 37 + layer * 331) & (BUCKETS - 1)];

    private void CompareInCell(int x, int z, int layer, Collider collider, in Area area, List<Contact> found)
    {
        for (int next = Head(x, z, layer); next >= 0;)
        {
            // Two colliders can share several cells; the first one of them counts.
            ref readonly var other = ref _entries[next];
            next = other.Next;
            if (other.Layer == layer && other.X == x && other.Z == z
                && x == Math.Max(area.MinX, other.MinX) && z == Math.Max(area.MinZ, other.MinZ)
                && (other.Collider.IsTrigger || collider.IsTrigger) && other.Collider.Shape.Overlaps(collider.Shape))
                found.Add(new Contact(other.Collider, collider));
        }
    }

    private readonly record struct Area(int MinX, int MinZ, int MaxX, int MaxZ)
    {
        public long Cells => (MaxX - MinX + 1L) * (MaxZ - MinZ + 1L);
    }

    private readonly record struct Entry(Collider Collider, int Layer, int X, int Z, int MinX, int MinZ, int Next);
}
