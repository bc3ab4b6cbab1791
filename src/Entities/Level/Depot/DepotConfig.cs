using Engine.Assets;
using Tesk.Conditions;
using Tesk.Unlockables.Requirements;

namespace Entities.Level.Depot;

/// <summary>What players can do with the cards besides drawing them, and from when on.</summary>
public sealed class DepotConfig : DataAsset
{
    /// <summary>For each run. Skills and talents can add more.</summary>
    [AtLeast(0)]
    public int _BaseFreeRerollCount = 1;

    [AtLeast(0)]
    public int _RerollsForAdPerWave = 1;

    public IRequirement? _RerollForAdShowRequirement;

    /// <summary>Whether cards can be kept for the next wave.</summary>
    public ICondition? _StoreCardCondition;
}
