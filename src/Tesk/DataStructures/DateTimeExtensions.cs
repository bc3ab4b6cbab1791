using System.Globalization;

namespace Tesk.DataStructures;

/// <summary>Brings dates to universal time, and to the text in which saved variables keep them and back.</summary>
public static class DateTimeExtensions
{
    /// <summary>The same hands of the clock under another kind; nothing is converted.</summary>
    public static DateTime WithKind(this DateTime value, DateTimeKind kind) => DateTime.SpecifyKind(value, kind);

    /// <summary>A value of unspecified kind counts as universal already.</summary>
    public static DateTime ConvertToUtc(this DateTime value) =>
        value.Kind == DateTimeKind.Unspecified ? value.WithKind(DateTimeKind.Utc) : value.ToUniversalTime();

    public static UDateTime ConvertToUtc(this UDateTime value) => new(value.Value.ConvertToUtc());

    /// <summary>Both ends included. Kinds are not looked at, so convert first.</summary>
    public static bool IsInInterval(this DateTime value, DateTime start, DateTime end)
    {
        if (start > end)
        {
            Debug.LogError("Start time is after end time!");
            return false;
        }

        return start <= value && value <= end;
    }

    public static DateTime OnMidnight(this DateTime value) => value.Date;

    /// <summary>Universal time to the second, as saved variables keep it.</summary>
    internal static string ToStoredText(this DateTime value) =>
        value.ConvertToUtc().ToString("MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture);

    /// <exception cref="FormatException">The text is no date.</exception>
    internal static DateTime FromStoredText(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture).WithKind(DateTimeKind.Utc);
}
