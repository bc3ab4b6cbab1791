namespace Engine.Drawing;

/// <summary>
/// A picture in memory, rows from the top, premultiplied R, G, B, A bytes. The back end uploads it when it first draws it
/// and again the rows that changed.
/// </summary>
public class Texture(int width, int height)
{
    private byte[]? _pixels;

    public int Width { get; } = width > 0 ? width : throw new ArgumentOutOfRangeException(nameof(width), width, "A texture has pixels.");

    public int Height { get; } = height > 0 ? height : throw new ArgumentOutOfRangeException(nameof(height), height, "A texture has pixels.");

    public string Name { get; set; } = "";

    /// <summary>Takes its memory at first use: pictures that only the graphics card draws need none.</summary>
    public byte[] Pixels => _pixels ??= new byte[Width * Height * 4];

    /// <summary>Sharp pixels instead of smooth ones when enlarged.</summary>
    public bool IsSharp { get; set; }

    /// <summary>Whether it repeats beyond its edges.</summary>
    public bool Repeats { get; set; }

    /// <summary>Whether it stays smooth where it is shown at half its size or less. That takes a third more memory.</summary>
    public bool CanShrink { get; init; }

    /// <summary>Grows with each upload that is due.</summary>
    public int Version { get; private set; }

    /// <summary>The rows that changed since the back end last took them.</summary>
    public (int From, int To) ChangedRows { get; private set; } = (0, height);

    /// <summary>What the back end keeps for this texture.</summary>
    internal object? OnCard { get; set; }

    /// <summary>Call after writing to <see cref="Pixels"/>.</summary>
    public void MarkChanged(int fromRow, int toRow)
    {
        var (from, to) = ChangedRows;
        ChangedRows = from == to ? (fromRow, toRow) : (Math.Min(from, fromRow), Math.Max(to, toRow));
        Version++;
    }

    public void MarkChanged() => MarkChanged(0, Height);

    /// <summary>
    /// Gives the memory back when another picture has taken this one's place. Hidden things may refer to it for long; what the
    /// back end has taken is still drawn.
    /// </summary>
    internal void Retire()
    {
        _pixels = null;
        ChangedRows = (0, 0);
    }

    /// <summary>For the back end: the rows to upload, which then count as taken.</summary>
    public (int From, int To) TakeChangedRows()
    {
        var rows = ChangedRows;
        ChangedRows = (0, 0);
        return rows;
    }
}
