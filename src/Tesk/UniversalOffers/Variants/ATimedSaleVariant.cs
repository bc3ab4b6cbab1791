using Engine.Assets;
using Newtonsoft.Json;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures;
using Tesk.Timer;

namespace Tesk.UniversalOffers.Variants;

/// <summary>
/// A sale between two dates of the local clock. Saved timers end it, so that displays can count down. One that opens
/// while the game runs is noticed at the next start.
/// </summary>
public abstract class ATimedSaleVariant<T> : ASaleVariant<T>, IAuthored where T : class, IBaseOffer
{
    [JsonProperty("Start")]
    public UDateTime _StartDate = new();

    [JsonProperty("End")]
    public UDateTime _EndDate = new();

    private TimerHandler? _duration;

    public override string DurationTimerID => OfferID + "_Duration";

    public override bool IsAvailable => _duration is { IsRunning: true };

    protected abstract string Kind { get; }

    /// <summary>Without timers there are no sales.</summary>
    public override void Enable(string baseOfferID, T offerTemplate, ABaseOfferDefinitionProvider provider)
    {
        base.Enable(baseOfferID, offerTemplate, provider);
        if (!AGame.IsServiceRegistered<ITimerManager>())
            return;

        foreach (var timer in CreateTimers())
            timer.Enable();

        Reset();
    }

    public override void Disable()
    {
        foreach (var timer in Timers)
            timer.Dispose();

        _duration = null;
        base.Disable();
    }

    /// <summary>Looks at the clock anew.</summary>
    public override void Reset()
    {
        base.Reset();
        if (_duration is null)
            return;

        foreach (var timer in Timers)
            timer.SignalOnTimerStateChange.RemoveListener(OnTimerStateChanged);

        var now = TimerUtils.Now;
        SetTimers(now, _StartDate < now && now < _EndDate);
        StateChanged.Dispatch();
        foreach (var timer in Timers)
            timer.SignalOnTimerStateChange.AddListener(OnTimerStateChanged);
    }

    public override string GetSummary() => $"{VariantID} - {Kind} ({_StartDate.Value:dd.MM.yyyy} - {_EndDate.Value:dd.MM.yyyy})";

    public virtual void Check(DataReport report, string field) =>
        report.Require(_StartDate.Value < _EndDate, field, "ends before it begins");

    protected virtual IEnumerable<TimerHandler> Timers => _duration is null ? [] : [_duration];

    protected virtual IEnumerable<TimerHandler> CreateTimers() => [_duration = new TimerHandler(DurationTimerID)];

    /// <param name="isOpen">Whether it is between the two dates.</param>
    protected abstract void SetTimers(DateTime now, bool isOpen);

    /// <summary>Has the sale last until then. A moment that has passed ends it at once.</summary>
    protected void LastUntil(DateTime end, DateTime now) => Set(_duration!, end - now);

    protected static void Set(TimerHandler timer, TimeSpan left)
    {
        if (left > TimeSpan.Zero)
            timer.StartTimer(left);
        else
            timer.ExpireTimer(unpause: true, expireImmediately: true);
    }

    private void OnTimerStateChanged(TimerState state)
    {
        if (state == TimerState.Expired)
            Reset();
        else
            StateChanged.Dispatch();
    }
}

/// <summary>On sale from one date to the other.</summary>
public abstract class AOneTimeSaleVariant<T> : ATimedSaleVariant<T> where T : class, IBaseOffer
{
    protected override string Kind => "Once";

    protected override void SetTimers(DateTime now, bool isOpen) => LastUntil(isOpen ? _EndDate : now, now);
}

/// <summary>Between the dates it comes again and again: on sale for a while, then not for the rest of the cycle.</summary>
public abstract class APeriodicSaleVariant<T> : ATimedSaleVariant<T> where T : class, IBaseOffer
{
    [JsonProperty("Duration")]
    public UTimeSpan _Duration = TimeSpan.FromDays(2);

    /// <summary>From the beginning of one sale to that of the next.</summary>
    [JsonProperty("Cooldown")]
    public UTimeSpan _Cooldown = TimeSpan.FromDays(7);

    private TimerHandler? _cooldown;

    public string CooldownTimerID => OfferID + "_Cooldown";

    protected override string Kind => "Periodic";

    protected override IEnumerable<TimerHandler> Timers => _cooldown is null ? base.Timers : [.. base.Timers, _cooldown];

    public override void Check(DataReport report, string field)
    {
        base.Check(report, field);
        report.Require(_Duration > TimeSpan.Zero && _Cooldown > TimeSpan.Zero, field, "needs a length and a cycle longer than nothing");
    }

    protected override IEnumerable<TimerHandler> CreateTimers() => [.. base.CreateTimers(), _cooldown = new TimerHandler(CooldownTimerID)];

    protected override void SetTimers(DateTime now, bool isOpen)
    {
        var next = isOpen ? TimerUtils.GetNextCycleExpiration(now, _Cooldown, _StartDate) : now;
        Set(_cooldown!, next - now);

        // The last sale does not outlast the period.
        var end = next - _Cooldown + _Duration;
        LastUntil(!isOpen ? now : end < _EndDate ? end : _EndDate.Value, now);
    }
}
