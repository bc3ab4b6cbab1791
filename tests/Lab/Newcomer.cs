using System.Globalization;
using Entities.Economy;
using Entities.Tests.Run;

namespace Lab;

/// <summary>Plays his first hours.</summary>
internal sealed class Newcomer(GameSession game, int seed, int minutesADay) : AMiddlingPlayer(game, seed)
{
    private readonly List<(double Minute, string What)> _news = [];
    private int _days;
    private int _runs, _victories, _bought;

    /// <summary>After each step of time: runs, victories, stages, level, level of the towers, talents, purchases, coins, gems, energy, points of the pass.</summary>
    public List<double[]> Rows { get; } = [];

    public int LowestEnergy { get; private set; } = int.MaxValue;

    /// <summary>How often there was too little energy for the next stage.</summary>
    public int Stops { get; private set; }

    public string News => string.Join(", ", _news.Select(static news => string.Create(CultureInfo.InvariantCulture, $"{news.Minute:0} {news.What}")));

    public void PlayFor(double minutes, double step)
    {
        while (Minutes < minutes)
        {
            PlayNextStage();
            TakeRewards();
            _bought += Spend();
            if (Minutes >= (_days + 1) * minutesADay)
                SleepUntilTomorrow();

            while (Rows.Count < (int)(Math.Min(Minutes, minutes) / step))
                Rows.Add(Describe());
        }
    }

    public double LongestCalm(double minutes)
    {
        double[] times = [0, .. _news.Select(static news => news.Minute).Where(minute => minute < minutes), minutes];
        return times.Zip(times.Skip(1), static (one, next) => next - one).Max();
    }

    /// <summary>The first sight of a stage and its enemies is no event of its own: winning it is.</summary>
    protected override void OnNews(NewsKind kind, string name)
    {
        if (kind is not NewsKind.Stage and not NewsKind.Enemy)
            _news.Add((Minutes, $"{kind} {name}"));
    }

    private void PlayNextStage()
    {
        Run? run;
        while ((run = PlayStage()) is null)
        {
            Stops++;
            Wait(10);
        }

        LowestEnergy = Math.Min(LowestEnergy, AmountOf(CurrencyGlobalData.Energy));
        _runs++;
        _victories += run.IsWon ? 1 : 0;
        if (Pass is { } pass)
            Note(NewsKind.PassTier, $"{pass.CurrentTier + 1}");
    }

    private void SleepUntilTomorrow()
    {
        _days++;
        Game.WallClock.Advance(TimeSpan.FromDays(1) - TimeSpan.FromMinutes(minutesADay));
    }

    private double[] Describe() =>
    [
        _runs, _victories, World.HighestStageIndexCompleted + 1, Profile.Level,
        Loadout.EquippedTowers.Average(static tower => tower.CurrentLevel), Talents.TotalLevel, _bought,
        AmountOf(CurrencyGlobalData.SoftCurrency), AmountOf(CurrencyGlobalData.Gems), AmountOf(CurrencyGlobalData.Energy),
        Pass?.CumulativeProgressPoints ?? 0,
    ];
}
