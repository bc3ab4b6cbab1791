using Newtonsoft.Json;
using Tesk.Saving;
using Tesk.Seasonality.SaveData;
using Tesk.Serialization;

namespace Entities.Seasonality.ModuleBundles.Challenges.Data;

/// <summary>How far the player is in one challenge.</summary>
[JsonTypeName("ChallengeModuleSaveData")]
public sealed class ChallengeModuleSaveData : ASeasonModuleSaveData
{
    [JsonProperty("leaderboardsRewardClaimed")]
    private bool _LeaderboardsRewardClaimed;

    [JsonProperty("maxReachedLevelIndex")]
    private int _maxReachedLevelIndex;

    [JsonProperty("seenInProgress")]
    private bool _seenInProgress;

    [JsonProperty("itemPower")]
    private float _CalculatedItemPower;

    [JsonProperty("seenUpcoming")]
    private bool _seenUpcoming;

    [JsonProperty("cRI")]
    private List<bool>? _claimedRewardStates;

    [JsonProperty("sRI")]
    private List<bool>? _seenRewardStates;

    public bool HasClaimedLeaderboardReward
    {
        get => _LeaderboardsRewardClaimed;
        set => Set(ref _LeaderboardsRewardClaimed, value);
    }

    /// <summary>How many stages have been won, which is the index of the next one.</summary>
    public int MaxReachedStageIndex
    {
        get => _maxReachedLevelIndex;
        set => Set(ref _maxReachedLevelIndex, value);
    }

    public bool SeenInProgress
    {
        get => _seenInProgress;
        set => Set(ref _seenInProgress, value);
    }

    /// <summary>How strong the player's towers were when the challenge came; 0 until it was computed.</summary>
    public float CalculatedItemPower
    {
        get => _CalculatedItemPower;
        set => Set(ref _CalculatedItemPower, value);
    }

    public bool SeenUpcoming
    {
        get => _seenUpcoming;
        set => Set(ref _seenUpcoming, value);
    }

    public bool IsStarRewardClaimed(int stageIndex) => _claimedRewardStates?.ElementAtOrDefault(stageIndex) == true;

    public void SetStarRewardClaimed(int stageIndex, bool value) => Set(ref _claimedRewardStates, stageIndex, value);

    public bool GetStarRewardSeen(int stageIndex) => _seenRewardStates?.ElementAtOrDefault(stageIndex) == true;

    public void SetStarRewardSeen(int stageIndex, bool value) => Set(ref _seenRewardStates, stageIndex, value);

    private void Set(ref List<bool>? states, int stageIndex, bool value)
    {
        states ??= [];
        while (states.Count <= stageIndex)
            states.Add(false);

        states[stageIndex] = value;
        SetDirty(DirtyFlag.OnEndOfFrame);
    }
}
