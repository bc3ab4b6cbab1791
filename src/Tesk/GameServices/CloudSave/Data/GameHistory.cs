using Newtonsoft.Json;
using Tesk.DataStructures;

namespace Tesk.GameServices.CloudSave.Data;

/// <summary>How a game relates to another one.</summary>
public enum GameRelation
{
    Same = 0,

    /// <summary>It has everything that the other one has, and more.</summary>
    Ahead = 1,

    /// <summary>The other one has everything that it has, and more.</summary>
    Behind = 2,

    /// <summary>Both have progress that the other one lacks.</summary>
    Diverged = 3,
}

/// <summary>
/// The progress that a game consists of. It counts how often the player has won, bought or spent something, separately for each time that
/// the game was open on any of their devices. So two games can be compared without any dates: clocks differ, and files arrive late.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class GameHistory
{
    /// <summary>By session. Five years of daily play take some 30 KB.</summary>
    [JsonProperty("last")]
    private readonly Dictionary<string, long> _progress = [];

    /// <summary>The number of uploads. It decides between games that only differ in something minor, such as the player's name.</summary>
    [JsonProperty("uploads")]
    public long UploadCount { get; set; }

    /// <summary>Null until the player has won, bought or spent something.</summary>
    [JsonProperty("played")]
    public UDateTime? LastPlayed { get; set; }

    public bool HasProgress => _progress.Count > 0;

    public GameRelation CompareTo(GameHistory other) => (Includes(other), other.Includes(this)) switch
    {
        (true, true) when UploadCount == other.UploadCount => GameRelation.Same,
        (true, true) when UploadCount < other.UploadCount => GameRelation.Behind,
        (true, _) => GameRelation.Ahead,
        (_, true) => GameRelation.Behind,
        _ => GameRelation.Diverged,
    };

    public void AddProgress(string session) => _progress[session] = _progress.GetValueOrDefault(session) + 1;

    /// <summary>Adds all progress of the other game.</summary>
    public void Merge(GameHistory other)
    {
        UploadCount = Math.Max(UploadCount, other.UploadCount);
        foreach (var (session, count) in other._progress)
            _progress[session] = Math.Max(_progress.GetValueOrDefault(session), count);
    }

    private bool Includes(GameHistory other) => other._progress.All(session => _progress.GetValueOrDefault(session.Key) >= session.Value);
}
