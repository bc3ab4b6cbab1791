using Tesk.Core.Events;
using Tesk.Rewards;

namespace Tesk.Seasonality.ModuleBundles.BattlePass.Events;

/// <param name="BpType">The name of the pass.</param>
/// <param name="BpTrack">Those from which something was taken.</param>
/// <param name="Tier">As the claim named it; -1 for claims of all that waits.</param>
public readonly record struct BattlePassRewardClaimedEvent(
    string SeasonName, string BpType, IEnumerable<BattlePassTrackDefinition> BpTrack, int Tier, MultiRewardInstance Reward, string ClaimType) : IEvent;

/// <summary>The player has bought his way to the next tier.</summary>
public readonly record struct BattlePassTierSkippedEvent(string SeasonName, string BpType, int TierOld, int TierNew) : IEvent;

/// <summary>The player was paid what had gathered in the bonus bank, by his own claim or at the end of the season.</summary>
public readonly record struct BattlePassBonusBankClaimedEvent(string SeasonName, string BpType, MultiRewardInstance Reward) : IEvent;
