using Engine.Assets;
using Newtonsoft.Json;
using Tesk.Unlockables.Requirements;

namespace Entities.Level.Board;

/// <summary>How many cells a run may open for watched videos, and from when on it is offered.</summary>
public sealed class GridExpansionConfig : DataAsset
{
    [JsonProperty("Req")]
    public IRequirement? _GridExpansionAdShowRequirement;

    [JsonProperty("MaxAdCount")]
    public int _MaxGridExpansionsForAdPerRun = 3;

    public IRequirement? AdShowRequirement => _GridExpansionAdShowRequirement;

    public int MaxGridExpansionsForAdPerRun => _MaxGridExpansionsForAdPerRun;
}
