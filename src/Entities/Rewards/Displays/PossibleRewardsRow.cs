using Engine.Objects;
using Engine.Ui.Layout;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Rewards.Generators;

namespace Entities.Rewards.Displays;

/// <summary>The things that a generator may give, side by side.</summary>
public sealed class PossibleRewardsRow : Component
{
    public const float HEIGHT = 74;

    private const float WIDTH = 74;

    public static PossibleRewardsRow Create(SceneObject parent)
    {
        var row = Kit.Row(parent, HEIGHT, 8, sharesWidth: false);
        row.Find<HorizontalLayout>()!.Alignment = ChildAlignment.MiddleLeft;
        return row.Add(new PossibleRewardsRow());
    }

    public void Show(ARewardGenerator? generator)
    {
        Transform.DestroyChildren();
        foreach (var (icon, amount) in PossibleRewards.Of(generator))
        {
            var well = Kit.Well(Object).Sized(WIDTH, HEIGHT).Object;
            Kit.Icon(well, icon, 38).At((WIDTH - 38) / 2, 5, 38, 38);
            Kit.Value(well, amount, 17).At(4, 44, WIDTH - 8, 26);
        }
    }
}
