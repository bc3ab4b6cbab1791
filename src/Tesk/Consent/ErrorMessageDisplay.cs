using Engine.Frames;
using Engine.Objects;
using Engine.Text;
using Engine.Ui.Controls;

namespace Tesk.Consent;

/// <summary>Says why the game does not go on.</summary>
public sealed class ErrorMessageDisplay : Component
{
    public required Label _MessageText;
    public Label? _ErrorDetailText;

    /// <summary>Ends the game.</summary>
    public Button? _QuitButton;

    public void DisplayMessage(string message, bool showQuit, string errorDetails = "")
    {
        _MessageText.Text = message;
        _ErrorDetailText?.Text = errorDetails;

        _QuitButton?.Object.SetActive(showQuit);
    }

    protected override void OnCreate() => _QuitButton?.Clicked.AddListener(static () => GameLoop.Current.Quit());
}
