using Engine.Frames;
using Engine.Objects;
using Engine.Text;
using Engine.Ui.Controls;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager.Reboot;

namespace Tesk.Loader;

/// <summary>Says on the loading screen why the game could not start. The player can try again or leave.</summary>
public sealed class LoadFailureDisplay : Component
{
    public required BaseLoaderController _LoaderController;

    /// <summary>Holds the texts and buttons; hidden until something fails.</summary>
    public required SceneObject _Panel;

    public required Label _ReasonText;
    public required Button _RetryButton;
    public required Button _QuitButton;

    protected override void OnCreate()
    {
        _Panel.SetActive(false);
        _LoaderController.LoadFailedSignal.AddListener(Show);
        _RetryButton.Clicked.AddListener(GameRebootUtility.Reboot);
        _QuitButton.Clicked.AddListener(static () => GameLoop.Current.Quit());
    }

    private void Show(Exception failure)
    {
        _ReasonText.Text = failure.Message;
        _Panel.SetActive(true);
    }
}
