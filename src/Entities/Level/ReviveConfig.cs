using Engine.Assets;
using Newtonsoft.Json;

namespace Entities.Level;

/// <summary>Whether and how a lost ship comes back.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class ReviveConfig : DataAsset
{
    /// <summary>In one run; below 1 none.</summary>
    [JsonProperty("MaxRevivesCount")]
    public int _MaxRevivesCount = 1;

    /// <summary>Of the whole hull.</summary>
    [JsonProperty("ReviveHealthFraction")]
    public float _ReviveHealthFraction = 1;

    public int MaxRevivesCount => _MaxRevivesCount;

    public float ReviveHealthFraction => _ReviveHealthFraction;
}
