using Engine.Objects;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>Tells the player in plain words what went wrong.</summary>
public static class ErrorWindow
{
    public static readonly Template<BaseErrorWindowController> Template = new("Windows/Error", () => Kit.Window("Common/Error", static frame =>
    {
        var message = Kit.Text(frame.Body, "Unknown error", 18);
        var details = Kit.Text(frame.Body, "", 14);
        return new BaseErrorWindowController { _WindowTitleText = frame.Title, _ErrorMessageText = message, _ErrorDetailsText = details };
    }));
}
