using Entities.Seasonality.ModuleBundles.Challenges;
using Tesk.Seasonality.ModuleBundles.BattlePass;
using Tesk.Serialization;
using Tesk.Utils.Helpers.Random;

namespace Entities.Seasonality.ModuleBundles.Leaderboards;

/// <summary>Ranks the player by the points that the season's passes have earned. Bought tiers don't help.</summary>
[JsonTypeName("SeasonPointsLeaderboardModule")]
public sealed class SeasonPointsLeaderboardModule : AdaptiveChallengeLeaderboardModule
{
    private const int MIN_RUNS = 40;
    private const int MAX_RUNS = 160;

    /// <summary>The highest exponent of a score's curve. Above 1, a captain plays more towards the end of the season.</summary>
    private const double MAX_CURVE = 1.3;

    public override void Refresh()
    {
        base.Refresh();
        Data.PlayerScore = ParentSeason!.GetModules<BattlePassSeasonModule>().Sum(static pass => pass.EarnedPoints);
    }

    /// <summary>Scores rise with each run that a captain would have played, so nobody overtakes the player by weeks of points at once.</summary>
    protected override double GenerateScore(RandomXS random, float progress)
    {
        double total = random.NextDouble() * _TargetScore;
        int runs = random.NextInt(MIN_RUNS, MAX_RUNS);
        double curve = random.NextDouble(1 / MAX_CURVE, MAX_CURVE);
        return Math.Round(total * Math.Floor(runs * Math.Pow(progress, curve)) / runs);
    }
}
