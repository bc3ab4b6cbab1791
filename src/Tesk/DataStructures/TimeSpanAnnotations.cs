namespace Tesk.DataStructures;

/// <summary>The units that an editing tool offers for a span. Nothing reads it while the game runs.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TimeSpanDrawerSettingsAttribute(
    TimeUnit highestUnit = TimeUnit.Days, TimeUnit lowestUnit = TimeUnit.Seconds) : Attribute
{
    public TimeUnit HighestUnit => highestUnit;

    public TimeUnit LowestUnit => lowestUnit;
}

/// <summary>The members that bound a span in an editing tool. Nothing reads it while the game runs.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TimeSpanRangeAttribute(
    string? minGetter, string maxGetter, bool inline = false, TimeUnit snappingUnit = TimeUnit.Seconds) : Attribute
{
    public string? MinGetter => minGetter;

    public string MaxGetter => maxGetter;

    public bool Inline => inline;

    public TimeUnit SnappingUnit => snappingUnit;

    public string? DisableMinMaxIf { get; init; }
}
