using Newtonsoft.Json;
using Tesk.Saving.DefinitionTranslation;

namespace Entities.Level.Units.Enemies;

/// <summary>How much is made of an enemy: a health bar of its own kind, and for a boss other music.</summary>
public enum EnemySpawnRank
{
    Normal = 0,
    Elite = 1,
    Boss = 2,
}

/// <summary>What waves call an enemy; each stage says which kind it sends for the name.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class EnemyID : SavedDefinition
{
    [JsonProperty("rank")]
    public EnemySpawnRank _Rank;

    [JsonProperty("unit")]
    public EnemyDefinition? _DefaultUnit;

    public EnemySpawnRank Rank => _Rank;

    public EnemyDefinition? DefaultUnit => _DefaultUnit;

    public override string ToString() => name;
}

public sealed class EnemyIDTranslator : ADefinitionsTranslator<EnemyID, EnemyIDTranslator>;
