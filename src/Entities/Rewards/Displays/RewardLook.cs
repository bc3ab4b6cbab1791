using System.Globalization;
using Engine.Objects;
using Entities.Economy;
using Entities.Level.Towers.View;
using Entities.Loadout.Materials;
using Entities.Profile;
using Entities.Rewards.Chests;
using Entities.View;
using Tesk.CurrencySystem.Definitions;
using Tesk.Rewards;
using Tesk.Rewards.CurrencyRewards;

namespace Entities.Rewards.Displays;

/// <summary>What a player sees of a reward: its name, its amount and a picture or icon.</summary>
/// <param name="Kind">What it belongs to, such as the category of a tower; empty for nothing.</param>
/// <param name="Draws">Puts the picture into a square; null shows the icon.</param>
public sealed record RewardLook(CardStyle Style, string Name, string Amount, string Kind = "", string Icon = "gift", Action<SceneObject>? Draws = null)
{
    public static RewardLook Of(IRewardInstance reward) => reward switch
    {
        ICurrencyRewardInstance { CurrencyDefinition: { } currency } money =>
            new(StyleOf(currency), currency.CurrencyTitle, money.CurrencyAmount.GetFormattedValue(), Icon: MoneyKit.IconOf(currency)),
        TowerMaterialRewardInstance parts => new(
            TowerDisplay.StyleOf(parts.Tower),
            TowerDisplay.NameOf(parts.Tower),
            string.Create(CultureInfo.InvariantCulture, $"x{parts.Value:N0}"),
            parts.Tower.Category is { } category ? "Towers/Category." + category.UniqueID : "",
            Draws: place => TowerPicture.Create(place).Show(parts.Tower.CreateInstance())),
        TowerUnlockReward { TowerDefinition: var tower } => new(
            TowerDisplay.StyleOf(tower), TowerDisplay.NameOf(tower), "Level/New", Draws: place => TowerPicture.Create(place).Show(tower.CreateInstance())),
        ChestRewardInstance chest =>
            new(CardStyle.Gold, chest.ChestDefinition.NameLocalized.ToString(), "", Draws: place => Kit.Box(place, "Chest").Add(new ChestPicture()).Show(chest.ChestDefinition.Look, isOpen: false)),
        _ => new(CardStyle.Plain, "", ""),
    };

    private static CardStyle StyleOf(ABaseCurrencyDefinition currency) =>
        currency == CurrencyGlobalData.Gems ? CardStyle.Guns : CardStyle.Boost;

    /// <summary>Fills a square of a card with the picture or the icon.</summary>
    public void Draw(SceneObject place, float size)
    {
        if (Draws is not null)
            Draws(place);
        else
            Kit.Icon(place, Icon, size * .72f);
    }
}
