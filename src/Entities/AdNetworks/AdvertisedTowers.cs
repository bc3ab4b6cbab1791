using Engine.Assets;
using Engine.Objects;
using Entities.Artwork;
using Entities.Level.Templates;
using Entities.Level.Towers.Definitions;

namespace Entities.AdNetworks;

/// <summary>Chooses what the game advertises: the towers that the player hasn't found yet, one after another.</summary>
public static class AdvertisedTowers
{
    private static int _nextIndex;

    static AdvertisedTowers() => GameLoop.Ended += static () => _nextIndex = 0;

    public static ATowerDefinition Next()
    {
        var all = Assets.All<ATowerDefinition>().ToArray();
        var unseen = all.Where(static tower => tower.MaxSeenTier == 0).ToArray();
        var candidates = unseen.Length > 0 ? unseen : all;
        return candidates[_nextIndex++ % candidates.Length];
    }

    public static TowerLook GetLook(ATowerDefinition tower) => TowerTemplates.GetLook(tower.GetTemplate(1))!;
}
