using Engine.Assets;
using Newtonsoft.Json;
using Tesk.CurrencySystem;
using Tesk.Rewards;
using Tesk.Rewards.Generators;
using Tesk.Saving.DefinitionTranslation;

namespace Tesk.Seasonality.ModuleBundles.BattlePass;

/// <summary>How long the way through a pass is. Tier 0 costs nothing; behind the last tier of the tracks comes the bonus bank.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class BattlePassSeasonTemplate : SavedDefinition
{
    [JsonProperty("listeners")]
    public List<ABattlePassPointsListener> _PointsListeners = [];

    /// <summary>For one point. Null when tiers are not for sale.</summary>
    [JsonProperty("skipTierCost")]
    public CurrencyAmountField? _SkipTierCost;

    /// <summary>From each tier to the next one.</summary>
    [JsonProperty("requiredTierPoints")]
    public List<int> _RequiredTrackTierPoints = [];

    [JsonProperty("useBonusBank")]
    public bool _UseBonusBank = true;

    [JsonProperty("bonusBankTiers")]
    public int _BonusBankTiers;

    [JsonProperty("bonusBankRequiredPoints")]
    public int _BonusBankRequiredTierPoints;

    public IRewardGeneratorContextProvider? _RewardGeneratorContextProvider;

    /// <summary>How claimed rewards are shown.</summary>
    public IClaimMetaData? _ClaimMetaData;

    /// <summary>The same for what is paid when the season ends, whatever the player is doing then.</summary>
    public IClaimMetaData? _EndClaimMetaData;

    private int[]? _cumulativeRequiredTrackTierPoints;

    public int TotalTrackTiers => LastTrackTier + 1;

    public int TotalTiers => TotalTrackTiers + BonusBankTierCount;

    public int LastTrackTier => _RequiredTrackTierPoints.Count;

    /// <summary>With the bank.</summary>
    public int HighestTier => TotalTiers - 1;

    public int BonusBankTierCount => _UseBonusBank ? _BonusBankTiers : 0;

    public int BonusBankRequiredTierPoints => _UseBonusBank ? _BonusBankRequiredTierPoints : 0;

    public int TotalTrackRequiredPoints => _RequiredTrackTierPoints.Sum();

    public int TotalRequiredPoints => TotalTrackRequiredPoints + BonusBankTierCount * BonusBankRequiredTierPoints;

    /// <summary>The points at which each tier of the tracks is reached.</summary>
    public IReadOnlyList<int> CumulativeRequiredTrackTierPoints =>
        _cumulativeRequiredTrackTierPoints ??= [.. Enumerable.Range(0, TotalTrackTiers).Select(tier => _RequiredTrackTierPoints.Take(tier).Sum())];

    public bool AreTiersSkippable => _SkipTierCost?.ToCurrencyAmount()?.CurrencyDefinition is not null;

    public int CalculateTier(int points)
    {
        int tier = 0;
        while (tier < HighestTier && points >= GetRequiredTierPoints(tier))
        {
            points -= GetRequiredTierPoints(tier);
            tier++;
        }

        return tier;
    }

    /// <summary>From a tier to the next one; -1 for a tier that does not exist.</summary>
    public int GetRequiredTierPoints(int tier) =>
        tier < LastTrackTier ? _RequiredTrackTierPoints[tier] : tier < TotalTiers ? BonusBankRequiredTierPoints : -1;

    /// <summary>Null when tiers are not for sale.</summary>
    public ICurrencyAmount? GetTierSkipCost(int tier) => _SkipTierCost?.ToCurrencyAmount(GetRequiredTierPoints(tier));

    /// <summary>Names the services that the point sources need.</summary>
    public void PopulateDependencies(HashSet<Type> dependencies)
    {
        foreach (var listener in _PointsListeners)
            listener.PopulateDependencies(dependencies);
    }

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_RequiredTrackTierPoints.TrueForAll(static points => points > 0), nameof(_RequiredTrackTierPoints), "needs points for each tier");
        report.Require(!_UseBonusBank || _BonusBankTiers == 0 || _BonusBankRequiredTierPoints > 0, nameof(_BonusBankRequiredTierPoints), "is missing");
    }
}

/// <summary>The list of all ways through a pass.</summary>
public sealed class BattlePassSeasonTemplateTranslator : ADefinitionsTranslator<BattlePassSeasonTemplate, BattlePassSeasonTemplateTranslator>;
