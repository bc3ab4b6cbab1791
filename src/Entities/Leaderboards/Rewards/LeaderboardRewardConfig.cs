using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Entities.Rewards.Generators;
using Tesk.Rewards;

namespace Entities.Leaderboards.Rewards;

/// <summary>Knows what a place in a ranking wins, if it wins anything.</summary>
public interface ILeaderboardRewardGenerator
{
    bool TryGetRewardForPosition(int position, [NotNullWhen(true)] out IRewardInstance? reward);
}

/// <summary>What each place is worth. A bundle holds from its place on to the next one's.</summary>
public sealed class LeaderboardRewardConfig : DataAsset, ILeaderboardRewardGenerator
{
    public TieredBundleDefinition _TieredBundleDefinition = null!;

    public bool TryGetRewardForPosition(int position, [NotNullWhen(true)] out IRewardInstance? reward) =>
        _TieredBundleDefinition.TryGenerateReward(out reward, simplify: true, new TieredBundleGeneratorContext(position));

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_TieredBundleDefinition is not null, nameof(_TieredBundleDefinition), "is missing");
    }
}
