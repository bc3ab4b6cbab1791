using Engine.Drawing;
using Tesk.Core.Events;
using Tesk.Localization;

namespace Tesk.CustomUI.InGameNotifications;

/// <summary>A notice that can wait until there is room for it.</summary>
public interface IInGameNotification;

/// <summary>Fills in its view when its turn comes; the manager takes no other kind of notice.</summary>
public abstract class AInGameNotification : IInGameNotification
{
    public abstract void Apply(InGameNotificationView view);

    /// <summary>The same in every language.</summary>
    protected static LocalizedTextField Literal(string text) => new() { _FallbackValue = text };

    /// <summary>An entry of the text tables with its values.</summary>
    protected static LocalizedTextField Phrase(string term, (string Name, object? Value)[] parameters)
    {
        var text = new LocalizedTextField(term);
        foreach (var (name, value) in parameters)
            text.SetVariable(name, value);

        return text;
    }
}

/// <summary>One line.</summary>
public abstract class AInGameInfoNotification(LocalizedTextField info, Sprite? icon) : AInGameNotification
{
    public override void Apply(InGameNotificationView view) => view.Show(icon, null, null, info);
}

/// <summary>A title with an explanation.</summary>
public abstract class ATitledInGameNotification(LocalizedTextField title, LocalizedTextField description, Color titleColor, Sprite? icon) : AInGameNotification
{
    public override void Apply(InGameNotificationView view)
    {
        view.Show(icon, title, description, null);
        view.TitleText.Color = titleColor;
    }
}

/// <summary>One line that reads the same in every language.</summary>
public sealed class InGameInfoNotification(string infoText, Sprite? icon) : AInGameInfoNotification(Literal(infoText), icon);

/// <summary>One line whose text comes from data.</summary>
public sealed class UniversalInGameInfoNotification(LocalizedTextField translation, Sprite? icon) : AInGameInfoNotification(translation, icon);

/// <summary>One line from the text tables, with the values of the moment.</summary>
public sealed class LocalizedInGameInfoNotification(string infoTerm, Sprite? icon, params (string Name, object? Value)[] parameters)
    : AInGameInfoNotification(Phrase(infoTerm, parameters), icon);

/// <summary>A title and an explanation that read the same in every language.</summary>
public sealed class InGameNotification(string titleText, string descriptionText, Color titleColor, Sprite? icon)
    : ATitledInGameNotification(Literal(titleText), Literal(descriptionText), titleColor, icon);

/// <summary>A title and an explanation from the text tables, which share the values of the moment.</summary>
public sealed class LocalizedInGameNotification(
    string titleTerm, string descriptionTerm, Color titleColor, Sprite? icon, params (string Name, object? Value)[] parameters)
    : ATitledInGameNotification(Phrase(titleTerm, parameters), Phrase(descriptionTerm, parameters), titleColor, icon);

/// <summary>Its title comes from data.</summary>
public sealed class UniversalInGameNotification(LocalizedTextField translation, string descriptionTerm, Color titleColor, Sprite? icon)
    : ATitledInGameNotification(translation, Phrase(descriptionTerm, []), titleColor, icon);

/// <summary>Its explanation comes from data.</summary>
public sealed class UniversalDescInGameNotification(string titleTerm, LocalizedTextField descriptionTranslation, Color titleColor, Sprite? icon)
    : ATitledInGameNotification(Phrase(titleTerm, []), descriptionTranslation, titleColor, icon);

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
