using Engine.Input;
using Entities.Economy;
using Entities.Tests.Run;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.CustomUI.InfoBubbles;

namespace Entities.Tests.Home;

public sealed class PlayCurrentLevelButtonTests
{
    [Fact]
    public void Without_energy_the_price_explains_itself_and_no_run_begins()
    {
        using var game = new GameSession();
        AGame.Service<ICurrencyManager>()!.GlobalWallet.GetCurrencyPocket(CurrencyGlobalData.Energy)!.SetToZero();
        new ScriptedPointer().Click("Home/Play");
        game.StepSeconds(1);
        Assert.Single(game.Loop.Scenes.FindAll<AInfoBubbleController>());
        Assert.Null(game.Levels.CurrentLevelInstance);
    }
}
