using Engine.Drawing;
using Tesk.Core.Events;
using Tesk.Localization;

namespace Tesk.CustomUI.InGameNotifications;

/// <summary>A notice that can wait until there is room for it.</summary>
public interface IInGameNotification;

public abstract class AInGameNotification : IInGameNotification
{
    public abstract void Apply(InGameNotificationView view);
}

/// <summary>One line.</summary>
public sealed class InGameInfoNotification(LocalizedTextField infoText, Sprite? icon) : AInGameNotification
{
    public override void Apply(InGameNotificationView view) => view.Show(icon, null, null, infoText);
}

/// <summary>A title with an explanation.</summary>
public sealed class InGameNotification(LocalizedTextField titleText, LocalizedTextField descriptionText, Color titleColor, Sprite? icon) : AInGameNotification
{
    public override void Apply(InGameNotificationView view)
    {
        view.Show(icon, titleText, descriptionText, null);
        view.TitleText.Color = titleColor;
    }
}

/// <summary>Shows words as they stand, such as a player's name.</summary>
/// <param name="TitleText">Empty for one line alone.</param>
public sealed record CustomNotificationEvent(string TitleText, string InfoText, Sprite? Icon, Color TitleColor) : IEvent
{
    public CustomNotificationEvent(string infoText, Sprite? icon) : this("", infoText, icon, Color.White)
    {
    }
}

/// <summary>Shows one line in the player's language.</summary>
public sealed record CustomUniversalNotificationEvent(LocalizedTextField Translation, Sprite? Icon) : IEvent;

/// <summary>Shows entries of the text tables, "Table/Entry", with their values.</summary>
/// <param name="TitleTerm">Empty for one line alone.</param>
public sealed record CustomLocalizedNotificationEvent(
    string TitleTerm, string InfoTerm, Sprite? Icon, Color TitleColor, params (string Name, object? Value)[] LocalizeParams) : IEvent
{
    public CustomLocalizedNotificationEvent(string infoTerm, Sprite? icon, params (string Name, object? Value)[] localizeParams)
        : this("", infoTerm, icon, Color.White, localizeParams)
    {
    }
}
