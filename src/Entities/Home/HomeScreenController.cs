using Engine.Assets;
using Entities.Navigation;
using Tesk.View.Windows;
using Tesk.View.Windows.Confirmation;

namespace Entities.Home;

/// <summary>From home the back key leads out of the game, after a question.</summary>
public sealed class HomeScreenController : ScreenController
{
    public override void HandleBackKeyPress() =>
        QuitGameButton.QuitGameWithConfirmation(Assets.Load<WindowDefinition>("windows/confirmation"), Assets.Load<ConfirmationWindowSetup>("questions/quit"));
}
