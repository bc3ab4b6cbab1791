namespace Tesk.Seasonality.Season;

/// <summary>A season that the calendar asks for.</summary>
public sealed record SeasonPrototype(SeasonIdentifier ID, DateTime StartDate, TimeSpan Duration);

/// <summary>The moment for which seasons are made, and how far ahead.</summary>
public sealed class SeasonGeneratorContext(DateTime currentTime, TimeSpan? aheadGenerationPadding = null)
{
    public static readonly TimeSpan MIN_AHEAD_GENERATION = TimeSpan.FromDays(4);

    public DateTime CurrentTime => currentTime;

    public TimeSpan AheadGenerationPadding => aheadGenerationPadding ?? TimeSpan.Zero;

    /// <summary>What starts until then is made now.</summary>
    public DateTime GenerationTime => CurrentTime + AheadGenerationPadding + MIN_AHEAD_GENERATION;
}
