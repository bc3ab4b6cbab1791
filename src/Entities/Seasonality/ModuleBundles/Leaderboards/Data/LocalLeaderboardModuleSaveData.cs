using Entities.Leaderboards.LocalLeaderboards;
using Newtonsoft.Json;
using Tesk.Seasonality.SaveData;
using Tesk.Serialization;

namespace Entities.Seasonality.ModuleBundles.Leaderboards.Data;

/// <summary>The player's score in a season, and the captains that the game has made up to compete with him.</summary>
[JsonTypeName("LocalLeaderboardModuleSaveData")]
public sealed class LocalLeaderboardModuleSaveData : ASeasonModuleSaveData
{
    [JsonProperty("playerScore")]
    private double _PlayerScore;

    [JsonProperty("leaderboardEntries", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    private List<LocalLeaderboardEntry> _LeaderboardEntries = [];

    public double PlayerScore
    {
        get => _PlayerScore;
        set => Set(ref _PlayerScore, value);
    }

    /// <summary>The others, in the order in which they were made.</summary>
    public List<LocalLeaderboardEntry> LeaderboardEntries => _LeaderboardEntries;
}
