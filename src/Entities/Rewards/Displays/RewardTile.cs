using Engine.Drawing;
using Engine.Objects;
using Engine.Ui.Controls;
using Entities.View;
using Tesk.Rewards;
using Tesk.View;

namespace Entities.Rewards.Displays;

/// <summary>A small card with one reward. A tap asks the window to show it large.</summary>
public sealed class RewardTile : AViewBehaviour
{
    public const string CLICKED_EVENT = "RewardDisplayClicked";
    public const float WIDTH = 104;
    public const float HEIGHT = 108;

    private const float PICTURE = 76;

    public required Button _Button;

    private IRewardInstance _reward = null!;

    public static RewardTile Create(SceneObject parent, IRewardInstance reward)
    {
        var look = RewardLook.Of(reward);
        var root = Kit.Card(parent, look.Style).Sized(WIDTH, HEIGHT).Object;
        root.Name = "Reward";
        look.Draw(Kit.Box(root, "Place").At((WIDTH - PICTURE) / 2, 4, PICTURE, PICTURE), PICTURE);
        var amount = Kit.Value(root, look.Amount, 20).At(6, HEIGHT - 34, WIDTH - 12, 28);
        amount.Color = Palette.Color("number");
        return root.Add(new RewardTile { _Button = root.Add(new Button()), _reward = reward });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _Button.Clicked.AddListener(Tell);
    }

    private void Tell() => SendGameEvent(CLICKED_EVENT, _reward);
}
