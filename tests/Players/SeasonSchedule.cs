using Engine.Assets;
using Tesk.Seasonality.Generators;
using Tesk.Seasonality.Presets;

namespace Players;

/// <summary>How long seasons and challenges last.</summary>
public static class SeasonSchedule
{
    private const string SEASONS = "seasons/rotation";
    private const string CHALLENGES = "seasons/challenge-rotation";

    /// <summary>From the start of one challenge to the start of the next.</summary>
    public static TimeSpan ChallengeCycle => GetPreset(CHALLENGES)._Duration.Value + GetPreset(CHALLENGES)._Cooldown.Value;

    /// <summary>Seasons of 28 days without a pause, and challenges of three days with a day between them.</summary>
    public static void MakeKnown()
    {
        Set(SEASONS, days: 28, pause: 0);
        Set(CHALLENGES, days: 3, pause: 1);
    }

    /// <summary>Makes all of them half as long. A season that should be over by then overlaps with the next one.</summary>
    public static void Shorten()
    {
        foreach (string rotation in new[] { SEASONS, CHALLENGES })
            GetPreset(rotation)._Duration = GetPreset(rotation)._Duration.Value / 2;
    }

    /// <summary>No further season begins.</summary>
    public static void Clear()
    {
        foreach (string rotation in new[] { SEASONS, CHALLENGES })
            Assets.Load<SeasonGenerator>(rotation)._Records.Clear();
    }

    private static void Set(string rotation, int days, int pause)
    {
        var preset = GetPreset(rotation);
        (preset._Duration, preset._Cooldown) = (TimeSpan.FromDays(days), TimeSpan.FromDays(pause));
    }

    private static APeriodicSeasonPreset GetPreset(string rotation) =>
        Assets.Load<SeasonGenerator>(rotation)._Records.OfType<IndexedSeasonGeneratorRecord>().Single()._Presets.OfType<APeriodicSeasonPreset>().Single();
}
