using Engine.Device;
using Newtonsoft.Json;

namespace Tesk.Saving;

/// <summary>
/// The first member of each save. It names the version of the game that wrote it and the storage that it belongs to.
/// </summary>
internal static class SaveStamp
{
    private const string MEMBER = "$save";

    /// <summary>A save of a later version than this is set aside.</summary>
    private static Version GameVersion => Version.FromBaseString(App.Version);

    /// <summary>Opens the object; its own members follow, each after a comma.</summary>
    public static void WriteStart(TextWriter writer, string saveID) =>
        writer.Write($"{{\"{MEMBER}\":{JsonConvert.ToString($"{GameVersion} {saveID}")}");

    /// <summary>Reads the text to its end, so that nothing is used of one that was cut.</summary>
    /// <returns>Null when the save is whole and ours. One without a stamp is taken as it is.</returns>
    public static SaveProblemKind? FindProblem(string json, string saveID)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(json));
            reader.DateParseHandling = DateParseHandling.None;
            if (!reader.Read() || reader.TokenType != JsonToken.StartObject)
                return SaveProblemKind.Damaged;

            reader.Read();
            if (reader.Value is MEMBER && FindProblemOfStamp(reader.ReadAsString() ?? "", saveID) is { } problem)
                return problem;

            // The reader takes the end of a cut text for the end of the object.
            bool isWhole = false;
            while (reader.Read())
                isWhole = reader is { TokenType: JsonToken.EndObject, Depth: 0 };

            return isWhole ? null : SaveProblemKind.Damaged;
        }
        catch (Exception failure) when (failure is JsonException or FormatException or OverflowException)
        {
            return SaveProblemKind.Damaged;
        }
    }

    private static SaveProblemKind? FindProblemOfStamp(string stamp, string saveID)
    {
        string[] parts = stamp.Split(' ', 2);
        if (parts.Length != 2 || parts[1] != saveID)
            return SaveProblemKind.Damaged;

        return Version.FromBaseString(parts[0]) > GameVersion ? SaveProblemKind.Newer : null;
    }
}
