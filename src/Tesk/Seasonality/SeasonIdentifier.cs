using Newtonsoft.Json;

namespace Tesk.Seasonality;

/// <summary>Which season, by its name.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class SeasonIdentifier : IEquatable<SeasonIdentifier>
{
    [JsonProperty("id")]
    private string? _ID;

    public SeasonIdentifier()
    {
    }

    public SeasonIdentifier(string? id) => _ID = id;

    public string? ID => _ID;

    public virtual bool IsValid => !string.IsNullOrWhiteSpace(_ID);

    /// <summary>One with an index and one without never mean the same.</summary>
    public virtual bool Equals(SeasonIdentifier? other) => other?.GetType() == GetType() && other._ID == _ID;

    public sealed override bool Equals(object? obj) => Equals(obj as SeasonIdentifier);

    public override int GetHashCode() => _ID?.GetHashCode(StringComparison.Ordinal) ?? 0;

    public override string ToString() => _ID ?? "";
}
