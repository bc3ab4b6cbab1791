using Engine.Assets;
using Engine.Objects;
using Entities.Navigation;
using Tesk.View.Windows;
using Tesk.View.Windows.Confirmation;

namespace Entities.Home;

/// <summary>From home the back key leads out of the game, after a question.</summary>
public sealed class HomeScreenController : ScreenController
{
    public required SceneObject _Ship;

    public override void HandleBackKeyPress() =>
        QuitGameButton.QuitGameWithConfirmation(Assets.Load<WindowDefinition>("windows/confirmation"), Assets.Load<ConfirmationWindowSetup>("questions/quit"));

    protected override void ShowScreen() => _Ship.SetActive(true);

    protected override void HideScreen() => _Ship.SetActive(false);
}
