using Tesk.Localization;

namespace Tesk.Utils.Formatting;

/// <summary>Chosen parts of a time. The highest of them counts on beyond its usual range: 90m 0s.</summary>
public sealed class ToggleableTimeFormatter : ATimeFormatter
{
    public string _Divider = " ";

    /// <summary>Stands between a number and its unit.</summary>
    public string _PartSuffix = "";

    public bool _EnableDays = true;
    public ConditionalLocalizedString _DaysText = new("d");
    public bool _LeadingZeroDays;
    public bool _HideIfZeroDays;

    public bool _EnableHours = true;
    public ConditionalLocalizedString _HoursText = new("h");
    public bool _LeadingZeroHours;
    public bool _HideIfZeroHours;

    public bool _EnableMinutes = true;
    public ConditionalLocalizedString _MinutesText = new("m");
    public bool _LeadingZeroMinutes;
    public bool _HideIfZeroMinutes;

    public bool _EnableSeconds = true;
    public ConditionalLocalizedString _SecondsText = new("s");
    public bool _LeadingZeroSeconds;
    public bool _HideIfZeroSeconds;

    public TimePart HighestEnabledPart =>
        _EnableDays ? TimePart.Days : _EnableHours ? TimePart.Hours : _EnableMinutes ? TimePart.Minutes : TimePart.Seconds;

    public override string Format(TimeSpan span) =>
        string.Join(_Divider, Enum.GetValues<TimePart>().Select(part => GetPart(span, part)).Where(text => text.Length > 0));

    /// <summary>Empty when the part is switched off or hidden.</summary>
    public string GetPart(TimeSpan span, TimePart part)
    {
        bool isHighest = part == HighestEnabledPart;
        return part switch
        {
            TimePart.Days => Write(span.Days, _DaysText, _EnableDays, _LeadingZeroDays, _HideIfZeroDays),
            TimePart.Hours => Write(isHighest ? (int)span.TotalHours : span.Hours, _HoursText, _EnableHours, _LeadingZeroHours, _HideIfZeroHours),
            TimePart.Minutes => Write(isHighest ? (int)span.TotalMinutes : span.Minutes, _MinutesText, _EnableMinutes, _LeadingZeroMinutes, _HideIfZeroMinutes),
            TimePart.Seconds => Write(isHighest ? (int)span.TotalSeconds : span.Seconds, _SecondsText, _EnableSeconds, _LeadingZeroSeconds, _HideIfZeroSeconds),
            _ => throw new ArgumentOutOfRangeException(nameof(part), part, null),
        };
    }

    private string Write(int value, ConditionalLocalizedString unit, bool isEnabled, bool leadingZero, bool hidesZero) =>
        isEnabled && !(hidesZero && value == 0) ? value.ToString(leadingZero ? "D2" : "D1") + _PartSuffix + unit : "";
}
