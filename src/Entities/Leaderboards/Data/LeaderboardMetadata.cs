using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Tesk.Saving;

namespace Entities.Leaderboards.Data;

/// <summary>What a row tells besides name and score, such as a picture.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LeaderboardMetadata
{
    // The name in the save is older than the second kind of data.
    [JsonProperty("avatar")]
    private Dictionary<string, string> _metadata = [];

    public void SetValue(string key, string text) => _metadata[key] = text;

    public bool TryGetValue(string key, [NotNullWhen(true)] out string? text) => _metadata.TryGetValue(key, out text);

    /// <summary>A definition is kept by its name.</summary>
    public void SetValue<T>(string key, T value) => _metadata[key] = JsonDataStorageUtils.Serialize(value, typeof(T));

    public bool TryGetValue<T>(string key, [NotNullWhen(true)] out T? value)
    {
        value = default;
        return _metadata.TryGetValue(key, out string? text) && JsonDataStorageUtils.TryDeserialize(text, out value);
    }
}
