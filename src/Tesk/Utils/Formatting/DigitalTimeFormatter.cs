using Tesk.Utils.Helpers;

namespace Tesk.Utils.Formatting;

/// <summary>01:05, 01:02:05, 01:00:00:05.</summary>
public sealed class DigitalTimeFormatter : ATimeFormatter
{
    public string _Divider = ":";

    public override string Format(TimeSpan span) => DateTimeHelper.TimeSpanToIntervalDigital(span, _Divider);
}
