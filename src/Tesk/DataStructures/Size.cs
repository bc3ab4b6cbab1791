using Newtonsoft.Json;

namespace Tesk.DataStructures;

/// <summary>A whole-number width and height, as of a board or a picture.</summary>
[JsonObject(MemberSerialization.OptIn)]
[method: JsonConstructor]
public readonly record struct Size([property: JsonProperty("W")] int Width, [property: JsonProperty("H")] int Height)
{
    public int Length => Width * Height;

    public bool Contains(int x, int y) => x >= 0 && x < Width && y >= 0 && y < Height;

    public override string ToString() => $"({Width}, {Height})";
}
