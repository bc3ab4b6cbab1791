using Engine.Localization;

namespace Tesk.Localization;

/// <summary>The names of a language: its own for the list to choose from, the English one to find its font.</summary>
public static class LocaleExtensions
{
    /// <summary>"Русский": some languages write their name small within a sentence, but here it stands alone.</summary>
    public static string GetNativeName(this Locale locale) =>
        locale.Culture.TextInfo.ToUpper(locale.NativeName[0]) + locale.NativeName[1..];

    /// <summary>"Russian".</summary>
    public static string GetEnglishName(this Locale locale) => locale.EnglishName;
}
