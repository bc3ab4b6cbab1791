using Engine.Objects;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Definitions;
using Tesk.Offers;
using Tesk.Rewards.CurrencyRewards;
using Tesk.Tests.View.Windows;
using Tesk.View.Windows;

namespace Tesk.Tests.Offers;

public sealed class OfferWindowTests
{
    private static readonly WindowDefinition Window = new()
    {
        _ID = "Packs",
        _TemplateReference = new Template<PackWindow>("Packs", static () => new SceneObject("Packs", isRectangle: true).Add(new PackWindow())),
    };

    [Theory]
    [InlineData(true, "pack")]
    [InlineData(false, "")]
    public void Players_who_are_short_of_money_are_shown_a_pack_if_there_is_a_window_for_it(bool hasWindow, string expected)
    {
        using var game = new WindowGame();
        var coins = new CurrencyDefinitionInt { _UniqueID = "coins" };
        var pack = new IAPOfferDefinition { _OfferID = "pack", _RewardDefinition = new CurrencyIntRewardDefinition(coins, 50) };
        var manager = game.Game.Add(new BaseOfferManager
        {
            _SingleOfferWindow = hasWindow ? Window : null, _CurrencyOfferGenerators = [new IAPOfferGenerator { _RealCurrencyOffers = [pack] }],
        });
        Assert.Equal(hasWindow, manager.DisplayOffer([new CurrencyAmountInt(coins, 20)]));
        game.Game.StepSeconds(1);
        Assert.Equal(expected, game.Game.Loop.Scenes.FindFirst<PackWindow>()?.CurrentContext[0].OfferID ?? "");
    }

    private sealed class PackWindow : WindowController<IReadOnlyList<IOfferDefinition>>;
}
