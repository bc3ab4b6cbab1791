using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Entities.Economy;
using Entities.Level.Attributes;
using Entities.Level.Towers.View;
using Entities.Loadout.Materials;
using Entities.Rewards.Chests;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Rewards;
using Tesk.Rewards.CurrencyRewards;

namespace Entities.Rewards;

/// <summary>What a reward holds, side by side.</summary>
public sealed class RewardRow : Component
{
    private const float HEIGHT = 92;
    private const float WIDTH = 100;

    public static RewardRow Create(SceneObject parent) => Kit.Row(parent, HEIGHT, 10, sharesWidth: false).Add(new RewardRow());

    public void Show(IRewardInstance reward)
    {
        Transform.DestroyChildren();
        foreach (var part in reward.FlattenAndSimplifyCurrenciesToList())
        {
            switch (part)
            {
                case ICurrencyRewardInstance { CurrencyDefinition: { } currency } money:
                    Kit.Icon(AddCard(money.CurrencyAmount.GetFormattedValue()), MoneyKit.IconOf(currency), 46).At(27, 6, 46, 46);
                    break;
                case TowerMaterialRewardInstance material:
                    var picture = TowerPicture.Create(AddCard($"x{material.Value}"));
                    picture._Image.At(19, 0, 62, 62);
                    picture.Show(material.Tower.CreateInstance());
                    break;
                case ChestRewardInstance:
                    Kit.Icon(AddCard(""), "prize-wheel", 46).At(27, 6, 46, 46);
                    break;
            }
        }
    }

    private SceneObject AddCard(string amount)
    {
        var card = Kit.Card(Object).Sized(WIDTH, HEIGHT).Object;
        var label = Kit.Value(card, amount, 20).At(4, 58, WIDTH - 8, 28);
        label.Color = Palette.Color("number");
        return card;
    }
}
