using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Tesk.Core.ExtensionMethods;
using Tesk.Localization;

namespace Tesk.CustomUI.InGameNotifications;

/// <summary>The parts of a notice: an icon and either one line or a title with an explanation.</summary>
public sealed class InGameNotificationView : Component
{
    public required Image Icon;
    public required Label TitleText;
    public required Label DescriptionText;
    public required Label InfoText;

    /// <summary>What is null is left out.</summary>
    public void Show(Sprite? icon, LocalizedTextField? title, LocalizedTextField? description, LocalizedTextField? info)
    {
        Icon.SetSprite(icon);
        Show(TitleText, title);
        Show(DescriptionText, description);
        Show(InfoText, info);
    }

    private static void Show(Label label, LocalizedTextField? text)
    {
        label.Object.SetActive(text is not null);
        if (text is not null)
            label.Object.FindOrAdd<LocalizedLabel>().Reference = text;
    }
}
