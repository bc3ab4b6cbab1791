using Newtonsoft.Json;
using Tesk.DataStructures;
using Tesk.Saving;
using Tesk.Seasonality.Presets;
using Tesk.Serialization;

namespace Entities.Seasonality;

/// <summary>Seasons whose calendar begins for each player at a moment of their own.</summary>
[JsonTypeName("LocalOverridablePeriodicSeasonPreset")]
public sealed class LocalOverridablePeriodicSeasonPreset : APeriodicSeasonPreset
{
    /// <summary>Without it there are no seasons.</summary>
    [JsonProperty("Start")]
    public PersistentDateTimeVariable? _CyclesStart;

    public override DateTime CyclesStart => _CyclesStart?.GetValue().ConvertToUtc() ?? DateTime.MaxValue.WithKind(DateTimeKind.Utc);

    protected override bool AnnouncesFirstCycle => true;
}
