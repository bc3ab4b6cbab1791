using Engine.Drawing;
using Engine.Objects;
using Engine.Ui.Layout;
using Entities.View;
using Tesk.Vantrel;

namespace Entities.Vantrel;

/// <summary>The window that asks before gold is spent. It says so when the gold is only a trial.</summary>
public static class VantrelConfirmationWindow
{
    public static readonly Template<VantrelConfirmationWindowController> Template = new("Windows/GoldPayment", static () =>
    {
        var window = Kit.Window("Vantrel/Purchase", Fill, hasCloseButton: false);
        window.CloseWindowOnBackPress = true;
        return window;
    });

    private static VantrelConfirmationWindowController Fill(WindowFrame frame)
    {
        var row = Kit.Row(frame.Body, 96, sharesWidth: false);
        Kit.Icon(row, "portal-gold", 96);
        var item = Kit.Title(frame.Body, "", 24, ChildAlignment.MiddleCenter).Golden();
        var question = Kit.Text(frame.Body, "", 19);
        if (VantrelSettings.Instance.IsTrial)
            Kit.Text(frame.Body, "Vantrel/TrialGold", 16).Color = Palette.Color("gain");

        var answers = Kit.Row(frame.Body, 66, spacing: 12);
        var no = Kit.Button(answers, "Common/No", ButtonColor.Red);
        var yes = Kit.Button(answers, "Common/Yes", ButtonColor.Green);
        return new VantrelConfirmationWindowController
        {
            _TitleText = frame.Title, _ItemText = item, _DescriptionText = question,
            _YesButton = yes, _YesButtonText = yes.Label, _NoButton = no, _NoButtonText = no.Label,
        };
    }
}
