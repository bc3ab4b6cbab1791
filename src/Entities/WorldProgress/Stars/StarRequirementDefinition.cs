using Engine.Assets;
using Entities.Rewards.Chests;
using Entities.View;
using Newtonsoft.Json;
using Tesk.Localization;

namespace Entities.WorldProgress.Stars;

/// <summary>The stars of a stage, the first one first.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class StarRequirementDefinition : DataAsset
{
    [JsonProperty("Entries")]
    public StarRequirementEntry[] _Entries = [];

    public IReadOnlyList<StarRequirementEntry> Entries => _Entries;

    public override void Check(DataReport report)
    {
        base.Check(report);
        foreach (var entry in _Entries)
            report.Require(entry.ChestDefinition is not null, nameof(_Entries), "has a star without a chest");
    }
}

/// <summary>One star: how whole the hull must be after a victory, and the chest that it brings.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class StarRequirementEntry
{
    /// <summary>The part of the hull that must be left, 0 to 1.</summary>
    [JsonProperty("HealthFractionRequirement")]
    public float _HealthFractionRequirement;

    [JsonProperty("ChestDefinition")]
    public ChestDefinition _ChestDefinition = null!;

    public float HealthFractionRequirement => _HealthFractionRequirement;

    public ChestDefinition ChestDefinition => _ChestDefinition;

    /// <summary>What the player has to do for it, in a few words.</summary>
    public LocalizedTextField Describe() => _HealthFractionRequirement <= 0
        ? Kit.Phrase("Home/AnyVictory")
        : Kit.Phrase("Home/Hull", ("share", (int)MathF.Round(_HealthFractionRequirement * 100)));
}

/// <summary>Whether the chest of a star is still to be earned, waits or was taken.</summary>
public enum StarChestState
{
    Locked = 0,
    Ready = 1,
    Claimed = 2,
}
