using Newtonsoft.Json;
using Tesk.Saving;

namespace Entities.Level.Speedup;

/// <summary>What the player owns and has chosen.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SpeedupData : APersistentSaveRoot
{
    [JsonProperty("PurchasedType")]
    private SpeedupPresetDefinition? _purchasedType;

    [JsonProperty("CurrentType")]
    private SpeedupPresetDefinition? _currentType;

    public SpeedupPresetDefinition? PurchasedType
    {
        get => _purchasedType;
        set => Set(ref _purchasedType, value);
    }

    public SpeedupPresetDefinition? CurrentType
    {
        get => _currentType;
        set => Set(ref _currentType, value);
    }

    public override void WriteDefaults()
    {
        base.WriteDefaults();
        _purchasedType = _currentType = SpeedupPresetDefinitionsTranslator.Default;
    }
}

public sealed class SpeedupVariable : APersistentVariableDirty<SpeedupData>;
