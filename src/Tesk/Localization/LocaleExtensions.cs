using Engine.Localization;

namespace Tesk.Localization;

public static class LocaleExtensions
{
    /// <summary>"Русский".</summary>
    public static string GetNativeName(this Locale locale) => locale.NativeName;

    /// <summary>"Russian".</summary>
    public static string GetEnglishName(this Locale locale) => locale.EnglishName;
}
