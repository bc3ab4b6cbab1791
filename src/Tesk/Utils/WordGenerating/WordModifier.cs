namespace Tesk.Utils.WordGenerating;

/// <summary>What becomes of the letters of a finished word.</summary>
public enum WordModifier
{
    Default = 0,
    AllUpper = 1,
    AllLower = 2,
    FirstUpper = 3,
    FirstLower = 4,
}

/// <summary>How often a generator writes its words in one way, measured against the other ways.</summary>
public sealed class WordModifierChance : IEquatable<WordModifierChance>
{
    public WordModifier _Modifier;
    public float _Frequency = 1;

    public WordModifierChance()
    {
    }

    public WordModifierChance(WordModifier modifier, float frequency = 1) => (_Modifier, _Frequency) = (modifier, frequency);

    public bool Equals(WordModifierChance? other) => other?._Modifier == _Modifier;

    public override bool Equals(object? obj) => Equals(obj as WordModifierChance);

    public override int GetHashCode() => (int)_Modifier;
}

/// <summary>Changes capitals the same way whatever language the device speaks.</summary>
public static class WordModifierExtensions
{
    public static string ApplyModifier(this WordModifier modifier, string word) => modifier switch
    {
        WordModifier.AllUpper => word.ToUpperInvariant(),
        WordModifier.AllLower => word.ToLowerInvariant(),
        WordModifier.FirstUpper => word.ToFirstUpper(),
        WordModifier.FirstLower => word.ToFirstLower(),
        _ => word,
    };

    public static string ToFirstUpper(this string word) => word.Length == 0 ? word : char.ToUpperInvariant(word[0]) + word[1..];

    public static string ToFirstLower(this string word) => word.Length == 0 ? word : char.ToLowerInvariant(word[0]) + word[1..];
}
