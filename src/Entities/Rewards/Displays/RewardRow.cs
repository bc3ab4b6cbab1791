using System.Numerics;
using Engine.Objects;
using Engine.Ui.Layout;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Rewards;
using Tesk.Rewards.CurrencyRewards;

namespace Entities.Rewards.Displays;

/// <summary>What a reward holds, side by side and in as many rows as it needs.</summary>
public sealed class RewardRow : Component
{
    private const float GAP = 10;

    public static RewardRow Create(SceneObject parent)
    {
        var room = Kit.Box(parent, "Rewards");
        room.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(0, RewardTile.HEIGHT));
        room.Add(new FlowLayout { Spacing = new Vector2(GAP), Alignment = ChildAlignment.MiddleCenter });
        return room.Add(new RewardRow());
    }

    public void Clear() => Transform.DestroyChildren();

    public void Show(IRewardInstance? reward)
    {
        Clear();
        foreach (var part in reward.FlattenAndSimplifyCurrenciesToList().FilterOutHiddenRewards().FilterOutEmptyRewards())
            RewardTile.Create(Object, part);
    }
}
