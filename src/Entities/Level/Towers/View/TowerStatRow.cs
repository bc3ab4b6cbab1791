using Engine.Assets;
using Engine.Objects;
using Entities.InfoBubbles;
using Entities.View;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.Towers.View;

/// <summary>Creates the rows that list the stats of a tower in its windows.</summary>
public static class TowerStatRow
{
    public static InfoRow Create(SceneObject parent, TowerStat stat)
    {
        var row = Kit.Info(parent, stat.Icon, stat.Name, stat.Value);
        var name = new ColorVisualSwitcher { _Elements = [new(row.Name, Assets.Load<ColorVisualID>("visuals/stat-color"))] };
        new VisualSwitcherBundle(name).ApplyPresets(stat.Visual);
        if (stat.Bubble.Length > 0)
            row.Object.AddInfoBubble(stat.Bubble);

        return row;
    }
}
