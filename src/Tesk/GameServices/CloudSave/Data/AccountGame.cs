using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tesk.Core.Utils;
using Tesk.GameServices.Common;
using Tesk.Saving;
using Tesk.Serialization;

namespace Tesk.GameServices.CloudSave.Data;

/// <summary>The game in the player's account, as this device has last read or uploaded it.</summary>
/// <param name="Saves">The text of each save by its ID.</param>
/// <param name="LastChange">By the backend's clock.</param>
/// <param name="AccountID">Players may switch between accounts. Each has a game of its own.</param>
/// <param name="Version">The version of the program that has uploaded it.</param>
public sealed record AccountGame(IReadOnlyDictionary<string, string> Saves, GameHistory History, DateTime LastChange, string? AccountID, Version Version)
{
    /// <summary>The key of the history, which is stored in the account beside the saves.</summary>
    public const string HISTORY = "Uploads";

    internal const string VERSION = "Version";

    public static AccountGame Read(IReadOnlyDictionary<string, CloudItem> items, string? accountID)
    {
        var saves = items.Values.Where(static item => item.Key is not (HISTORY or VERSION)).ToDictionary(static item => item.Key, static item => item.Text);
        if (!JsonDataStorageUtils.TryDeserialize<GameHistory>(items.GetValueOrDefault(HISTORY)?.Text, out var history))
        {
            history = new GameHistory();
            if (items.Count > 0)
                history.AddProgress("unknown");
        }

        var lastChange = items.Values.Select(static item => item.Modified ?? default).DefaultIfEmpty().Max();
        return new AccountGame(saves, history, lastChange, accountID, ReadVersion(items.GetValueOrDefault(VERSION)?.Text));
    }

    /// <summary>The first versions didn't store theirs.</summary>
    private static Version ReadVersion(string? text) =>
        System.Version.TryParse(text, out _) ? Version.FromBaseString(text!) : default;
}

/// <summary>What has to be sent to the account, so that it contains exactly the game on this device.</summary>
/// <param name="Saves">Those that differ.</param>
/// <param name="LastKnownChange">If the account has changed since, the upload has to fail.</param>
public sealed record GameUpload(IReadOnlyDictionary<string, string> Saves, GameHistory History, DateTime LastKnownChange, Version Version)
{
    /// <summary>Returns everything as it is stored in the account.</summary>
    public Dictionary<string, JToken> ToItems()
    {
        var items = Saves.ToDictionary(static save => save.Key, static save => ToValue(save.Value));
        items[AccountGame.HISTORY] = JObject.FromObject(History);
        items[AccountGame.VERSION] = Version.ToBaseString();
        return items;
    }

    private static JToken ToValue(string text)
    {
        try
        {
            return JsonUtils.Parse(text) is JObject members ? members : text;
        }
        catch (JsonException)
        {
            return text;
        }
    }
}
