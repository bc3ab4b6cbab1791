using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui.Layout;
using Entities.Messages;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures.Variables;
using Tesk.Purchasing;
using Tesk.Purchasing.Views;
using Tesk.Saving;
using Tesk.View.Windows;
using Tesk.Webhooks;

namespace Entities.Shop;

/// <summary>Below everything that is sold: purchases come back, and the support learns what went wrong with one.</summary>
public static class ShopFoot
{
    private const float HEIGHT = 52;

    public static void Create(SceneObject list)
    {
        var row = Kit.Row(list, HEIGHT, sharesWidth: false);
        AddButton(row, "Shop/Restore").Object.Add(new RestoreReport()).Object.Add<RestorePurchasesButton>();

        // Without an address in the preferences the log has nowhere to go.
        var support = Assets.Load<DiscordWebhookChannel>("shop/support");
        if (support.HasAddress)
        {
            var send = AddButton(row, "Shop/SendLog").Object.Add(new IAPLogsSendButton
            {
                _WebhookChannel = support,
                _IAPLogsVariable = Assets.Load<PersistentStringVariable>("saves/purchase-log"),
                _UserIdVariable = Assets.Load<StringVariable>("saves/player-id"),
                _ThankYouWindow = Assets.Load<WindowDefinition>("windows/thank-you"),
            });
            send.SendFailed.AddListener(() => Say(send, "Shop/LogNotSent", "warning"));
        }
    }

    /// <param name="button">Which was pressed.</param>
    internal static void Say(Component button, string text, string icon) =>
        AGame.Service<MessagesManager>()?.SpawnHintPopupMessage(Kit.Phrase(text).ToString(), Color.White, button, Art.Sprite("icons/" + icon));

    private static GameButton AddButton(SceneObject row, string text)
    {
        const float WIDTH = 232;
        var button = Kit.Button(row, text, ButtonColor.Grey).Sized(WIDTH, HEIGHT);
        button.Object.Add(new LayoutElement { MinWidth = WIDTH, MinHeight = HEIGHT });
        return button;
    }
}

/// <summary>Says whether the store has brought back all that it knows of; mostly the player sees nothing else of it.</summary>
public sealed class RestoreReport : Component
{
    private IPurchasingManager? _purchasing;

    protected override void OnActivate()
    {
        _purchasing = AGame.Service<IPurchasingManager>();
        _purchasing?.TransactionsRestored.AddListener(Tell);
    }

    protected override void OnDeactivate() => _purchasing?.TransactionsRestored.RemoveListener(Tell);

    private void Tell(bool isRestored)
    {
        var (text, icon) = isRestored ? ("Shop/Restored", "check") : ("Shop/NotRestored", "warning");
        ShopFoot.Say(this, text, icon);
    }
}
