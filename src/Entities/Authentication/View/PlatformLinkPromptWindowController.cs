using Engine.Objects;
using Entities.View;
using Tesk.GameServices.Authentication.View;
using Tesk.View.Windows;

namespace Entities.Authentication.View;

/// <summary>
/// Offers to link the account in passing; a failure is not mentioned. It should be opened when the player has much to lose, for
/// example by a task of the queue at home.
/// </summary>
[AwaitsOpener]
public sealed class PlatformLinkPromptWindowController : WindowController
{
    public static readonly Template<PlatformLinkPromptWindowController> Template = new("Windows/LinkPrompt", static () => Kit.Window("Profile/KeepProgress", static frame =>
    {
        AccountKit.Message(frame.Body, "cloud", ButtonColor.Blue, "Profile/KeepProgressText");
        return new PlatformLinkPromptWindowController { _PlatformLinkButton = ZRVPlatformSignUpWindowController.AddLink(frame.Body) };
    }));

    public required PlatformLinkButton _PlatformLinkButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _PlatformLinkButton.OnLinkResult.AddListener(response =>
        {
            if (response.Successful)
                CloseWindow();
        });
    }
}
