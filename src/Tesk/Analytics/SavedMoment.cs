using System.Globalization;
using Engine.Device;

namespace Tesk.Analytics;

/// <summary>A moment among the preferences, as seconds since 1970.</summary>
internal static class SavedMoment
{
    private static readonly long Last = DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    /// <returns>Null for a missing or damaged one.</returns>
    public static DateTime? Find(string key) =>
        long.TryParse(Preferences.GetText(key), CultureInfo.InvariantCulture, out long seconds) && seconds >= 0 && seconds <= Last
            ? DateTime.UnixEpoch.AddSeconds(seconds)
            : null;
}
