using System.Globalization;
using System.Text;
using Engine.Text;

namespace Entities.Profile;

/// <summary>What is wrong with a name that the player has typed.</summary>
public enum NameFault
{
    None,
    TooShort,
    TooLong,

    /// <summary>It has signs that the game cannot write.</summary>
    Signs,
}

/// <summary>What a player can be called.</summary>
public static class NameRules
{
    public const int LEAST = 3;
    public const int MOST = 16;

    /// <summary>Without blanks at the ends, and one at a time.</summary>
    public static string Tidy(string name) => string.Join(' ', name.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    /// <summary>Letters as people count them, whatever they are made of.</summary>
    public static NameFault Check(string name)
    {
        int length = new StringInfo(name).LengthInTextElements;
        if (!name.EnumerateRunes().All(IsAllowed))
            return NameFault.Signs;

        return length < LEAST || !name.Any(char.IsLetterOrDigit) ? NameFault.TooShort : length > MOST ? NameFault.TooLong : NameFault.None;
    }

    private static bool IsAllowed(Rune sign)
    {
        bool isWriting = Rune.IsLetterOrDigit(sign) || Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
        return (isWriting || sign.Value is ' ' or '-' or '_' or '.' or '\'' or '*') && Font.Title.Has(sign);
    }
}
