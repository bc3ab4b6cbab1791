using Engine.Assets;
using Newtonsoft.Json;
using Tesk.Rewards;
using Tesk.Rewards.Generators;
using Tesk.Rewards.Generators.Presets;

namespace Tesk.Seasonality.ModuleBundles.BattlePass;

/// <summary>The reward of one tier.</summary>
public sealed class TierRecord : GeneratorRecord;

/// <summary>What a track pays in one pass.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class BattlePassTrackRecord
{
    [JsonProperty("trackDefinition")]
    [FormerName("_Type")]
    public BattlePassTrackDefinition? _TrackDefinition;

    [JsonProperty("tiers")]
    public List<TierRecord> _RewardTiers = [];

    /// <summary>For each tier of the bonus bank.</summary>
    [JsonProperty("bonusBankReward")]
    public ARewardPreset? _BonusBankReward;

    private BattlePassSeasonModule? _module;

    public BattlePassTrackDefinition? TrackDefinition => _TrackDefinition;

    public IReadOnlyList<TierRecord> RewardTiers => _RewardTiers;

    public void Initialize(BattlePassSeasonModule module) => _module = module;

    public IRewardInstance GetTierReward(int tier) => GetReward(_RewardTiers.ElementAtOrDefault(tier)?.RewardPreset);

    public IRewardInstance GetBonusBankReward() => GetReward(_BonusBankReward);

    /// <summary>Made anew each time; empty without a preset, or when it gives nothing.</summary>
    public IRewardInstance GetReward(ARewardPreset? preset) =>
        preset?.Generate(simplify: false, _module?.Template._RewardGeneratorContextProvider?.GetContext()) ?? new EmptyRewardInstance();
}
