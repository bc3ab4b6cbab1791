using Engine.Assets;

namespace Tesk.Utils.Formatting;

/// <summary>How remaining times are written, chosen in data.</summary>
public abstract class ATimeFormatter : DataAsset
{
    public abstract string Format(TimeSpan span);
}

/// <summary>The fields of a written time, largest first.</summary>
public enum TimePart
{
    Days = 0,
    Hours = 1,
    Minutes = 2,
    Seconds = 3,
}
