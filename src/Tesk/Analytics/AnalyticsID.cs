using Engine.Assets;

namespace Tesk.Analytics;

/// <summary>Names a definition in analytics, whatever its file and its id in saves are called.</summary>
public record struct AnalyticsID(string? ID) : IAuthoredText
{
    string IAuthoredText.Text
    {
        readonly get => ToString();
        set => ID = value;
    }

    /// <summary>What has no name of its own for analytics goes by its id.</summary>
    public readonly AnalyticsID Or(string? id) => string.IsNullOrWhiteSpace(ID) ? new AnalyticsID(id) : this;

    public static implicit operator string(AnalyticsID id) => id.ToString();

    public override readonly string ToString() => ID ?? "";
}

/// <summary>A definition that appears in analytics.</summary>
public interface IAnalyticsIdentifiable
{
    AnalyticsID AnalyticsID { get; set; }

    string name { get; }
}

/// <summary>Names the class that stands for this one in analytics tools.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AnalyticsBaseTypeOverrideAttribute(Type analyticsBaseType) : Attribute
{
    public Type AnalyticsBaseType => analyticsBaseType;
}
