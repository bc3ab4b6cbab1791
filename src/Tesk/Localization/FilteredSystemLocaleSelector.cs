using System.Globalization;
using Engine.Localization;

namespace Tesk.Localization;

/// <summary>The device's language, unless the game does not want to start in it by itself.</summary>
public static class FilteredSystemLocaleSelector
{
    /// <returns>Null leaves the choice to the next selector.</returns>
    public static Locale? ChooseStartupLocale(IReadOnlyList<Locale> available) =>
        Locales.Match(CultureInfo.CurrentUICulture) is { } locale && available.Contains(locale) && !locale.IsLeftToPlayer
            ? locale
            : null;
}
