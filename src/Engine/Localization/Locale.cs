using System.Globalization;

namespace Engine.Localization;

/// <summary>A language in which the game's texts exist.</summary>
public sealed class Locale(string code)
{
    /// <summary>Among <see cref="Marks"/>: the game does not start in this language by itself.</summary>
    public const string IGNORE_LOCALE = "IgnoreLocale";

    /// <summary>"en", "pt-BR".</summary>
    public string Code => code;

    public CultureInfo Culture { get; } = CultureInfo.GetCultureInfo(code);

    public string EnglishName => Culture.EnglishName;

    /// <summary>As its speakers write it.</summary>
    public string NativeName => Culture.NativeName;

    /// <summary>Marks that the game puts on a language, such as one that it must not choose by itself.</summary>
    public ISet<string> Marks { get; } = new HashSet<string>();

    /// <summary>Whether only the player chooses this language, never the game.</summary>
    public bool IsLeftToPlayer => Marks.Contains(IGNORE_LOCALE);

    public override string ToString() => code;
}
