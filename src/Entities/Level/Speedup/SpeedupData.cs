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

    [JsonProperty("LentSeconds", DefaultValueHandling = DefaultValueHandling.Ignore)]
    private double _lentSeconds;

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

    /// <summary>What the lent speed had left when it began to run; 0 while it rests.</summary>
    public double LentSeconds
    {
        get => _lentSeconds;
        set => Set(ref _lentSeconds, value);
    }

    public override void WriteDefaults()
    {
        base.WriteDefaults();
        _purchasedType = _currentType = SpeedupPresetDefinitionsTranslator.Default;
    }
}

/// <summary>Saves how fast the player lets battles run.</summary>
public sealed class SpeedupVariable : APersistentVariableDirty<SpeedupData>;
