using Tesk.Localization;

namespace Tesk.Utils.Formatting;

/// <summary>The short names of time units, in the selected language.</summary>
public static class TimeUnits
{
    public static readonly ConditionalLocalizedString Days = new(new LocalizedTextField("Time/Days"));
    public static readonly ConditionalLocalizedString Hours = new(new LocalizedTextField("Time/Hours"));
    public static readonly ConditionalLocalizedString Minutes = new(new LocalizedTextField("Time/Minutes"));
    public static readonly ConditionalLocalizedString Seconds = new(new LocalizedTextField("Time/Seconds"));
}
