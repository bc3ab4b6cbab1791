using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Newtonsoft.Json;
using Tesk.DataStructures;
using Tesk.Seasonality.Season;
using Tesk.Serialization;
using Tesk.Timer;

namespace Tesk.Seasonality.Presets;

/// <summary>Seasons of one length that follow each other, with a rest between them.</summary>
public abstract class APeriodicSeasonPreset : ASeasonPreset, IIndexedSeasonPreset, IAuthored
{
    [JsonProperty("End")]
    public UDateTime _CyclesEnd = DateTime.MaxValue.WithKind(DateTimeKind.Utc);

    [JsonProperty("Duration")]
    public UTimeSpan _Duration = TimeSpan.FromDays(1);

    [JsonProperty("Cooldown")]
    public UTimeSpan _Cooldown = new();

    [JsonProperty("IdxOffset")]
    public int _IndexOffset;

    /// <summary>In universal time.</summary>
    public abstract DateTime CyclesStart { get; }

    public DateTime CyclesEnd => _CyclesEnd.Value.ConvertToUtc();

    /// <summary>Whether the first season is made before its time has come.</summary>
    protected abstract bool AnnouncesFirstCycle { get; }

    protected TimeSpan CycleSpan => _Duration.Value + _Cooldown.Value;

    /// <summary>The last beginning of a cycle at or before that time.</summary>
    public DateTime CalculateStart(DateTime time) => TimerUtils.GetLastCycleExpiration(time, CycleSpan, CyclesStart);

    /// <summary>The season that is on, if one is, and always the one after it, so that nothing comes to a stop between two starts of the game.</summary>
    public override IEnumerable<SeasonPrototype> GeneratePrototypes(SeasonGeneratorContext context)
    {
        if (context.GenerationTime < CyclesStart)
            yield break;

        var start = TimerUtils.GetLastCycleExpiration(context.CurrentTime, CycleSpan, out long cycle, CyclesStart);
        if (start >= CyclesEnd || (cycle < 0 && !AnnouncesFirstCycle))
            yield break;

        if (cycle >= 0 && context.CurrentTime < start + _Duration)
            yield return CreatePrototype(cycle, start);

        long next = Math.Max(cycle + 1, 0);
        var nextStart = CyclesStart + CycleSpan * next;
        if (nextStart < CyclesEnd)
            yield return CreatePrototype(next, nextStart);
    }

    void IAuthored.Check(DataReport report, string field) =>
        report.Require(_Duration.Value > TimeSpan.Zero && _Cooldown.Value >= TimeSpan.Zero, $"{field}.{nameof(_Duration)}", "has to be longer than nothing");

    public bool TryGeneratePrototype(int index, [NotNullWhen(true)] out SeasonPrototype? prototype)
    {
        prototype = null;
        int cycle = index - _IndexOffset;
        if (cycle < 0 || (CyclesEnd - CyclesStart) / CycleSpan <= cycle)
            return false;

        prototype = CreatePrototype(cycle, CyclesStart + CycleSpan * cycle);
        return true;
    }

    /// <param name="cycle">Counted from 0.</param>
    protected virtual SeasonPrototype CreatePrototype(long cycle, DateTime start) =>
        new(new IndexedSeasonIdentifier(_ID, cycle + _IndexOffset), start, _Duration);
}

/// <summary>Counts its seasons from a fixed date and makes none before it.</summary>
[JsonTypeName("PeriodicSeasonPreset")]
public sealed class PeriodicSeasonPreset : APeriodicSeasonPreset
{
    [JsonProperty("Start")]
    public UDateTime _CyclesStart = new();

    public override DateTime CyclesStart => _CyclesStart.Value.ConvertToUtc();

    protected override bool AnnouncesFirstCycle => false;
}
