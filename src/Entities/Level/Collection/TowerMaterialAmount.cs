using Entities.Level.Towers.Definitions;
using Newtonsoft.Json;
using Tesk.Serialization;

namespace Entities.Level.Collection;

/// <summary>Parts of one kind of tower, for its upgrades.</summary>
[JsonTypeName("TowMatAmt")]
[JsonObject(MemberSerialization.OptIn)]
public sealed class TowerMaterialAmount
{
    [JsonProperty("Tower")]
    private ATowerDefinition _Tower = null!;

    [JsonProperty("Val")]
    private int _Value;

    public TowerMaterialAmount()
    {
    }

    public TowerMaterialAmount(ATowerDefinition tower, int value) => (_Tower, _Value) = (tower, value);

    public ATowerDefinition Tower => _Tower;

    public int Value => _Value;
}
