using Engine.Assets;
using Entities.Leaderboards.Data;
using Tesk.Utils.Helpers.Random;

namespace Entities.Seasonality.ModuleBundles.Leaderboards;

/// <summary>Gives simulated captains what players have besides a name.</summary>
public sealed class LocalLeaderboardMetadataGenerator : DataAsset
{
    public List<ALocalLeaderboardMetadataPopulator> _Populators = [];

    public LeaderboardMetadata GenerateMetadata(IRandom random)
    {
        var metadata = new LeaderboardMetadata();
        foreach (var populator in _Populators)
            populator.PopulateMetadata(metadata, random);

        return metadata;
    }
}

/// <summary>Gives a simulated captain one thing more, such as a face.</summary>
public abstract class ALocalLeaderboardMetadataPopulator
{
    public abstract void PopulateMetadata(LeaderboardMetadata metadata, IRandom random);
}
