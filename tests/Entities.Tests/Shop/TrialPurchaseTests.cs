using Engine.Input;
using Entities.Shop;
using Entities.Tests.Run;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;

namespace Entities.Tests.Shop;

/// <summary>The whole way of a purchase in the running game: the store asks, the player answers, the listener grants.</summary>
public sealed class TrialPurchaseTests
{
    [Theory]
    [InlineData("Shop/GetIt", 1)]
    [InlineData("Common/Cancel", 0)]
    public void The_player_decides(string button, int granted)
    {
        using var game = new GameSession();
        var purchasing = (IAPManager)AGame.Service<IPurchasingManager>()!;
        var listener = game.Add(new Listener());
        purchasing._PurchaseListeners.Clear();
        purchasing._PurchaseListeners.Add(listener);
        Assert.True(purchasing.InitiatePurchase("gems-450"));
        var window = game.StepUntilOpen<TrialPurchaseWindowController>();
        Assert.Equal(("450 gems", "$4.99", "$0.00"), (window._Name.Text, window._Price.Text, window._Payment.Text));

        new ScriptedPointer().Click(button);
        game.StepUntil(() => !purchasing.PurchaseInProgress, "the purchase ended");
        Assert.Equal(granted, listener.Granted);
    }

    private sealed class Listener : APurchaseListener
    {
        public int Granted { get; private set; }

        public override bool IsListeningToId(string productID) => true;

        public override void OnPurchaseInitiated(string productID)
        {
        }

        public override PurchaseProcessingResult ProcessPurchase(Product product)
        {
            Granted++;
            return PurchaseProcessingResult.Complete;
        }

        public override void OnPurchaseFailed(Product product, PurchaseFailureReason reason)
        {
        }
    }
}
