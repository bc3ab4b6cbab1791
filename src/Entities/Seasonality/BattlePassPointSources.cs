using Engine.Signals;
using Entities.Level;
using Entities.Level.Saving;
using Entities.Seasonality.ModuleBundles.Challenges.Events;
using Tesk.Core.Events;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality.ModuleBundles.BattlePass;

namespace Entities.Seasonality;

/// <summary>Points for something that the whole game hears of.</summary>
public abstract class AEventPointsListener<TEvent> : ABattlePassPointsListener where TEvent : IEvent
{
    private readonly Signal<int> _earned = new();
    private int _listeners;

    public override void RegisterSignals(List<Signal<int>> signals)
    {
        signals.Add(_earned);
        if (_listeners++ == 0)
            AGame.GlobalEventAggregator?.Register<TEvent>(OnEvent);
    }

    public override void UnregisterSignals()
    {
        if (--_listeners == 0)
            AGame.GlobalEventAggregator?.Unregister<TEvent>(OnEvent);
    }

    protected abstract int GetPoints(TEvent happened);

    private void OnEvent(TEvent happened)
    {
        int points = GetPoints(happened);
        if (points > 0)
            _earned.Dispatch(points);
    }
}

/// <summary>Points for each wave that is won, so that a lost run brings some as well.</summary>
public sealed class WaveWonPointsListener : AEventPointsListener<WaveCompletedEvent>
{
    public int _Points = 1;

    protected override int GetPoints(WaveCompletedEvent happened) => happened.Result == RunResultType.Win ? _Points : 0;
}

/// <summary>Points for each run of the campaign that earns a star.</summary>
public sealed class RunWonPointsListener : AEventPointsListener<RunEndedEvent>
{
    public int _Points = 5;

    protected override int GetPoints(RunEndedEvent happened) => happened.Stars > 0 ? _Points : 0;
}

/// <summary>Points for each challenge that is won.</summary>
public sealed class ChallengeWonPointsListener : AEventPointsListener<ChallengeRunEndedEvent>
{
    public int _Points = 5;

    protected override int GetPoints(ChallengeRunEndedEvent happened) => happened.Run.Result == RunResultType.Win ? _Points : 0;
}

/// <summary>Counted when the wave behind them is over.</summary>
public sealed class MergePointsListener : AEventPointsListener<WaveCompletedEvent>
{
    public int _Points = 1;

    /// <summary>Of the tower that comes out of the merge.</summary>
    public int _MinTier = 3;

    protected override int GetPoints(WaveCompletedEvent happened) => _Points * happened.Stats.MergedTowers.Count(merge => merge.Level + 1 >= _MinTier);
}
