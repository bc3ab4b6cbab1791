using Newtonsoft.Json;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.Serialization;

namespace Tesk.Seasonality.Modules;

/// <summary>Whether a season that is on has the module, and the module is active too.</summary>
[JsonTypeName("IsUniqueSeasonActiveCond")]
public sealed class IsUniqueSeasonModuleActiveCondition : ABoolCondition
{
    [JsonProperty("ModuleID")]
    public SeasonModuleID? _ModuleID;

    protected override bool GetValue() => AGame.Service<SeasonalityManager>()?.TryGetActiveUniqueModule<UniqueSeasonModule>(_ModuleID, out _) == true;
}
