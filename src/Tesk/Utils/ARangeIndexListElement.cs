using Newtonsoft.Json;

namespace Tesk.Utils;

/// <summary>A row of a table that applies from its index up to that of the next row.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class ARangeIndexListElement : IComparable<ARangeIndexListElement>
{
    [JsonProperty("Idx")]
    private int _Index;

    public int Index
    {
        get => _Index;
        init => _Index = value;
    }

    public int CompareTo(ARangeIndexListElement? other) => other is null ? 1 : _Index.CompareTo(other._Index);
}
