namespace Tesk.Utils.Helpers;

/// <summary>Makes lasting numbers from texts, for seeds and names; the runtime's own hashes differ from run to run.</summary>
public static class HashHelper
{
    /// <summary>A number for a text, the same on every machine and in every run; 0 for no text.</summary>
    public static int GetDeterministicHashCode(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return 0;

        int hash = 17;
        foreach (char letter in text)
            hash = unchecked(hash * 31 + letter);

        return hash;
    }
}
