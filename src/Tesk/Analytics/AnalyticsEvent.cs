namespace Tesk.Analytics;

public sealed record AnalyticsParameter(string ParameterName, object? Value);

/// <summary>Something that happened, with what is worth knowing about it. Parameters are chained at once and never later.</summary>
public sealed class AnalyticsEvent(string eventName)
{
    public string EventName { get; } = eventName;

    /// <summary>In the order in which they were added; names may repeat.</summary>
    public List<AnalyticsParameter> Parameters { get; } = [];

    public AnalyticsEvent Param(string name, int value) => Add(name, value);

    public AnalyticsEvent Param(string name, long value) => Add(name, value);

    public AnalyticsEvent Param(string name, double value) => Add(name, value);

    public AnalyticsEvent Param(string name, string? value) => Add(name, value);

    private AnalyticsEvent Add(string name, object? value)
    {
        Parameters.Add(new AnalyticsParameter(name, value));
        return this;
    }
}
