using Engine.Assets;
using Engine.Drawing;
using Newtonsoft.Json;
using Tesk.Core.Utils;
using Tesk.Saving;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Unlockables.Requirements;

namespace Entities.Level.Speedup;

/// <summary>One step of the speed button.</summary>
public sealed class SpeedupPresetDefinition : SavedDefinition, IComparable<SpeedupPresetDefinition>
{
    public float _SpeedMultiplier = 1;
    public string _MultiplierText = "x1";
    public Sprite? _MultiplierSprite;

    /// <summary>No preset is slower than every preset.</summary>
    public static IComparer<SpeedupPresetDefinition?> SpeedMultiplierComparer { get; } =
        Comparer<SpeedupPresetDefinition?>.Create(static (x, y) => x == y ? 0 : (x?._SpeedMultiplier ?? float.MinValue).CompareTo(y?._SpeedMultiplier ?? float.MinValue));

    public float SpeedMultiplier => _SpeedMultiplier;

    public string MultiplierText => _MultiplierText;

    public Sprite? MultiplierSprite => _MultiplierSprite;

    public int CompareTo(SpeedupPresetDefinition? other) => SpeedMultiplierComparer.Compare(this, other);

    public bool IsFasterThan(SpeedupPresetDefinition? other) => CompareTo(other) > 0;
}

/// <summary>All steps, the slowest first.</summary>
public sealed class SpeedupPresetDefinitionsTranslator : ADefinitionsTranslator<SpeedupPresetDefinition, SpeedupPresetDefinitionsTranslator>
{
    public static SpeedupPresetDefinition Default => Ordered[0];

    public static SpeedupPresetDefinition GetMaxSpeedup() => Ordered[^1];

    private static List<SpeedupPresetDefinition> Ordered => [.. Instance.GetDefinitions().Order()];

    /// <param name="preset">Null counts as the slowest.</param>
    /// <param name="wrap">Whether the slowest follows the fastest.</param>
    public static SpeedupPresetDefinition GetNextSpeedup(SpeedupPresetDefinition? preset, bool wrap = false)
    {
        var all = Ordered;
        int next = Math.Max(0, all.IndexOf(preset ?? all[0])) + 1;
        return next < all.Count ? all[next] : wrap ? all[0] : all[^1];
    }
}

public sealed class SpeedupConfig : DataAsset
{
    [JsonProperty("baseSpeed")]
    public float _BaseSpeed = 1;

    [JsonProperty("PurchReq")]
    public IRequirement? _PurchaseAvailabilityRequirement;

    [JsonProperty("TempSpeedupDuration")]
    public TimeSpan _TempSpeedupDuration = TimeSpan.FromMinutes(5);

    public float BaseSpeed => _BaseSpeed;

    public IRequirement? PurchaseAvailabilityRequirement => _PurchaseAvailabilityRequirement;

    public TimeSpan TempSpeedupDuration => _TempSpeedupDuration;
}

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

    private void Set(ref SpeedupPresetDefinition? field, SpeedupPresetDefinition? value)
    {
        field = value;
        SetDirty(DirtyFlag.OnEndOfFrame);
    }
}

public sealed class SpeedupVariable : APersistentVariableDirty<SpeedupData>;
