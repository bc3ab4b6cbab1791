using Engine.Objects;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>Tells the player in plain words what went wrong.</summary>
public static class ErrorWindow
{
    public static readonly Template<BaseErrorWindowController> Template =
        new("Windows/Error", static () => Kit.Window("Common/Error", Fill));

    private static BaseErrorWindowController Fill(WindowFrame frame) => new()
    {
        _WindowTitleText = frame.Title,
        _ErrorMessageText = Kit.Text(frame.Body, "", 18),
        _ErrorDetailsText = Kit.Text(frame.Body, "", 14),
    };
}
