using Newtonsoft.Json;
using Tesk.Localization;
using Tesk.Serialization;

namespace Tesk.Seasonality.Modules;

/// <summary>What a season is called and what it is about, for players to read.</summary>
[JsonTypeName("TitleSeasonModule")]
public sealed class TitleSeasonModule : ASeasonModule
{
    [JsonProperty("title")]
    public LocalizedTextField _Title = new();

    [JsonProperty("desc")]
    public LocalizedTextField _Description = new();

    public override string UniqueID => "TitleModule";

    public LocalizedTextField Title => _Title;

    public LocalizedTextField Description => _Description;
}
