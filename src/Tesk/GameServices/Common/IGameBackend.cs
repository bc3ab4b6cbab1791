using Newtonsoft.Json.Linq;

namespace Tesk.GameServices.Common;

/// <summary>
/// The server side of the game: who the player is, what is saved for him, and scores. Calls answer on a later frame, and fail
/// with a <see cref="BackendRequestFailedException"/>.
/// </summary>
public interface IGameBackend
{
    bool IsStarted { get; }

    /// <summary>Whether a start makes no sense without the internet.</summary>
    bool NeedsInternet { get; }

    IBackendAccounts Accounts { get; }

    IBackendItems Items { get; }

    IBackendScores Scores { get; }

    Task Start(BackendStartOptions options);
}

/// <param name="Environment">Which of the backend's worlds is meant.</param>
public sealed record BackendStartOptions(string Environment, bool IsTelemetryDisabled);

/// <summary>Who plays on this device: signing in and out, the player's name, and the end of an account.</summary>
public interface IBackendAccounts
{
    event Action? SignedIn;

    event Action? SignedOut;

    event Action<BackendRequestFailedException>? SignInFailed;

    event Action? Expired;

    bool IsSignedIn { get; }

    /// <summary>Whether this device keeps what it needs to come back into its account.</summary>
    bool SessionTokenExists { get; }

    /// <summary>Null while nobody is signed in.</summary>
    string? AccessToken { get; }

    string? PlayerId { get; }

    /// <summary>With the backend's suffix; null until the player has a name.</summary>
    string? PlayerName { get; }

    /// <summary>A time stamp; null when there were none.</summary>
    string? LastNotificationDate { get; }

    Task SignInAnonymously(SignInOptions options);

    /// <param name="clearCredentials">Whether this device forgets the account.</param>
    void SignOut(bool clearCredentials = false);

    void ClearSessionToken();

    /// <summary>Players on one device; each has an account of his own.</summary>
    void SwitchProfile(string profile);

    /// <returns>The name with the suffix that makes it the only one.</returns>
    Task<string> UpdatePlayerName(string name);

    Task<PlayerInfo> GetPlayerInfo();

    Task<IReadOnlyList<AccountNotification>> GetNotifications();

    /// <summary>Takes all that is kept for the player along.</summary>
    Task DeleteAccount();
}

/// <summary>Texts and objects by key that are kept for the signed-in player.</summary>
public interface IBackendItems
{
    /// <summary>All of them or none.</summary>
    /// <param name="lastSeen">The newest time that the caller has seen there: what was saved since is not written over. Null for whatever lies there.</param>
    /// <returns>The time that they now carry.</returns>
    Task<DateTime> Save(IReadOnlyDictionary<string, JToken> items, DateTime? lastSeen = null);

    /// <param name="keys">Null for all.</param>
    Task<Dictionary<string, CloudItem>> Load(IReadOnlySet<string>? keys = null);

    Task Delete(string key);

    Task<IReadOnlyList<string>> GetKeys();
}

/// <summary>The leaderboards: reads their places and takes the player's own score.</summary>
public interface IBackendScores
{
    Task<IReadOnlyList<ScoreEntry>> GetScores(string leaderboard, ScoreRange range);

    Task<IReadOnlyList<ScoreEntry>> GetScoresAroundPlayer(string leaderboard, int range);

    Task<ScoreEntry> AddPlayerScore(string leaderboard, double score);

    /// <param name="version">An archived period; null for the running one.</param>
    Task<ScoreEntry> GetPlayerScore(string leaderboard, string? version = null);

    Task<IReadOnlyList<ScoreEntry>> GetScoresOf(string leaderboard, IReadOnlyCollection<string> players);

    Task<IReadOnlyList<string>> GetVersions(string leaderboard);
}

/// <summary>Whether a device that is not known yet gets an account, or is refused.</summary>
public sealed record SignInOptions(bool CreateAccount = true);

/// <summary>Goes along when the player ties his account to that of a platform.</summary>
public sealed record LinkOptions(bool ForceLink = false);

/// <summary>Something that the player has to know about his account.</summary>
/// <param name="CreatedAt">A time stamp: a whole number as text.</param>
public sealed record AccountNotification(
    string Id, string CaseId, string Message, string PlayerId, string ProjectId = "", string Type = "", string CreatedAt = "0");

/// <summary>Who the player is on another platform.</summary>
public sealed record PlayerIdentity(string TypeId, string UserId);

/// <summary>What the backend knows of an account; its first day is the player's first day on every device.</summary>
public sealed record PlayerInfo(
    string Id, DateTime? CreatedAt, IReadOnlyList<PlayerIdentity>? Identities = null, string? Username = null, DateTime? LastPasswordUpdate = null);

/// <param name="Text">The JSON text of an object, or the text itself.</param>
/// <param name="Modified">By the backend's clock.</param>
public sealed record CloudItem(string Key, string Text, DateTime? Modified);

/// <param name="Rank">Counts from 1.</param>
public sealed record ScoreEntry(string PlayerId, string PlayerName, int Rank, double Score);

/// <summary>Which places of a leaderboard to read: the first ten, unless told otherwise.</summary>
public sealed record ScoreRange(int Offset = 0, int Limit = 10);
