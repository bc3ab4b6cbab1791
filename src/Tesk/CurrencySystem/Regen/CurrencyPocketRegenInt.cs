using Tesk.CurrencySystem.Pockets;
using Tesk.CurrencySystem.Utils;
using Tesk.Saving;
using Tesk.Timer;

namespace Tesk.CurrencySystem.Regen;

public interface ICurrencyPocketRegen
{
    /// <summary>Adds what is due; false when nothing is.</summary>
    bool TryRegenerate();

    /// <summary>Adds the next step now. The one after it keeps its time.</summary>
    void ForceRegenerate();
}

/// <summary>Steps come at fixed distances from the first start. The timer lives on while the game is closed.</summary>
public sealed class CurrencyPocketRegenInt : CurrencyPocketInt, ICurrencyPocketRegen
{
    /// <summary>Timers count seconds as floats and may end a little early.</summary>
    private static readonly TimeSpan TimerError = TimeSpan.FromMilliseconds(10);

    private readonly CurrencyPocketRegenIntSO _regenPocketSO;
    private readonly TimerHandler _regenTimer;

    public CurrencyPocketRegenInt(
        CurrencyDefinitionRegenInt definition, CurrencyPocketRegenIntSO pocketSO, ISaveObjectDirty saveObject)
        : base(definition, pocketSO, saveObject)
    {
        RegenCurrencyDefinition = definition;
        _regenPocketSO = pocketSO;
        _regenTimer = new TimerHandler(definition.RegenTimerID);
        _regenTimer.Enable();
        _regenTimer.SignalOnTimerStateChange.AddListener(OnTimerStateChange);
        CatchUp();
    }

    public CurrencyDefinitionRegenInt RegenCurrencyDefinition { get; }

    public bool IsFullyRegenerated => Value >= RegenCurrencyDefinition.RegenMax;

    /// <summary>Null while nothing refills.</summary>
    public DateTime? RegenStartTime
    {
        get => _regenPocketSO.RegenStartTime;
        private set
        {
            _regenPocketSO.RegenStartTime = value;
            Saving.SetDirty(DirtyFlag.OnEndOfFrame);
        }
    }

    /// <summary>Null while nothing refills.</summary>
    public DateTime? NextRegenTime => _regenTimer.IsRunning ? TimerUtils.Now + _regenTimer.GetRemainingTimeSpan() : null;

    private TimeSpan Interval => RegenCurrencyDefinition.RegenInterval;

    public bool TryRegenerate()
    {
        if (RegenStartTime is not { } start || _regenTimer.IsRunning || Interval <= TimeSpan.Zero)
            return false;

        if (IsFullyRegenerated)
        {
            StopRegen();
            return false;
        }

        double due = RegenCurrencyDefinition.RegenIncrement * Math.Max(1, CountSteps(start));
        Set(Money.FromDouble<int>(Math.Min(RegenCurrencyDefinition.RegenMax, Value + due))).ApplyToDisplayValue();
        Saving.SetDirty(DirtyFlag.OnEndOfFrame);
        return true;
    }

    public void ForceRegenerate()
    {
        if (_regenTimer.IsRunning)
            _regenTimer.ExpireTimer(unpause: true, expireImmediately: true);
    }

    /// <summary>Gives or takes the difference when the amount that players start with was changed.</summary>
    public void OverrideInitialDeposit(int newInitialDeposit)
    {
        int saved = _regenPocketSO.InitialDeposit;
        _regenPocketSO.InitialDeposit = newInitialDeposit;
        if (saved != 0 && saved != newInitialDeposit)
            Set(Math.Max(0, Money.Add(Value, Money.Subtract(newInitialDeposit, saved)))).ApplyToDisplayValue();
    }

    public override void Dispose()
    {
        base.Dispose();
        _regenTimer.Dispose();
    }

    protected override CurrencyPocketChangeEntry<int> DispatchChange(int changeDelta)
    {
        if (!IsFullyRegenerated)
            ContinueRegen();
        else if (_regenTimer.IsRunning)
            StopRegen();

        return base.DispatchChange(changeDelta);
    }

    private void CatchUp()
    {
        if (_regenTimer.IsRunning)
            return;

        // Without its timer an interval that has not ended yet goes on; it gives nothing early.
        if (RegenStartTime is { } start && (_regenTimer.IsExpired || CountSteps(start) >= 1))
            TryRegenerate();

        if (!IsFullyRegenerated)
            ContinueRegen();
    }

    private void OnTimerStateChange(TimerState state)
    {
        if (state == TimerState.Expired)
            TryRegenerate();
    }

    /// <summary>Whole intervals since the start.</summary>
    private double CountSteps(DateTime start) => Math.Floor((TimerUtils.Now + TimerError - start) / Interval);

    private void ContinueRegen()
    {
        if (_regenTimer.IsRunning || Interval <= TimeSpan.Zero)
            return;

        var now = TimerUtils.Now;
        var start = RegenStartTime is { } earlier ? earlier + CountSteps(earlier) * Interval : now;
        RegenStartTime = start;
        _regenTimer.StartTimer(start + Interval - now);
    }

    private void StopRegen()
    {
        RegenStartTime = null;
        ForceRegenerate();
    }
}
