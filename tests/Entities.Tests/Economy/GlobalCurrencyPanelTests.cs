using Engine.Objects;
using Engine.Ui;
using Entities.Economy;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Pockets;
using Tesk.Data;
using Tesk.Timer;
using Tesk.View;
using Testing;

namespace Entities.Tests.Economy;

public sealed class GlobalCurrencyPanelTests
{
    [Theory]
    [InlineData(5, true)]
    [InlineData(0, false)]
    [InlineData(-5, false)]
    public void Only_gains_fly(int change, bool flies)
    {
        using var game = new HeadlessGame();
        game.Run(() => GlobalData.Instance.Load());
        game.Add(new DefaultGame());
        game.Add(new LocalTimerManager());
        var manager = game.Add(new CurrencyManager());
        game.Run(() => manager.Load(_ => { }));

        var screen = new SceneObject("Screen", isRectangle: true);
        screen.Add(new Canvas());
        var view = screen.Add(new ParentViewBehaviour());
        MoneyKit.Balance(screen, CurrencyGlobalData.SoftCurrency);
        var panel = MoneyKit.Flight(screen);
        game.Loop.Scenes.Active.Add(screen);
        view.OnShowView(null);

        var pocket = manager.GlobalWallet.GetCurrencyPocket(CurrencyGlobalData.SoftCurrency)!;
        var amount = CurrencyGlobalData.SoftCurrency.GetCurrencyAmount(change);
        Assert.Equal(flies, panel.TryHandleCurrencyAnimatedChange(pocket, new CurrencyAnimatedChange(amount, null, 0)));
    }
}
