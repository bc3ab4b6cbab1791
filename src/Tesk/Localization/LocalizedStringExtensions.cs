using Engine.Localization;

namespace Tesk.Localization;

/// <summary>Points texts to their entries and fills their named places.</summary>
public static class LocalizedStringExtensions
{
    /// <param name="term">"Table/Entry"; the entry may hold further slashes. Anything else changes nothing.</param>
    public static void SetTerm(this LocalizedString reference, string? term)
    {
        if (term?.Split('/', 2) is [var table, var entry])
            reference.SetReference(table, entry);
    }

    public static void SetTerm(this LocalizedString reference, string table, string entry) => reference.SetReference(table, entry);

    /// <summary>"Table/Entry", or null without an entry.</summary>
    public static string? GetTerm(this LocalizedString reference) =>
        reference.IsEmpty ? null : $"{reference.Table}/{reference.Entry}";

    public static LocalizedTextField GetSafe(this LocalizedTextField field) => field.IsEmpty ? LocalizedTextField.UNDEFINED : field;

    public static string GetSafeLocalizedString(this LocalizedString reference, string? fallback = null) =>
        reference.IsEmpty ? fallback ?? LocalizedTextField.UNDEFINED_TERM : reference.GetText();

    /// <summary>Stays on the reference: whoever reads the same text next gets the value too.</summary>
    public static void SetParameterValue<T>(this LocalizedString reference, string name, T value) => reference.SetVariable(name, value);

    /// <summary>Fills the places of the text and returns it; empty for an empty reference.</summary>
    public static string WithLocalizedParameters(this LocalizedString reference, IReadOnlyDictionary<string, string> parameters)
    {
        if (reference.IsEmpty)
            return "";

        foreach (var (name, value) in parameters)
            reference.SetVariable(name, value);

        return reference.GetText();
    }

    /// <exception cref="ArgumentException">Two of them have the same key.</exception>
    public static string WithLocalizedParameters(this LocalizedString reference, IEnumerable<ILocalizedStringParam> parameters) =>
        reference.IsEmpty ? "" : reference.WithLocalizedParameters(parameters.ToDictionary(parameter => parameter.Key, parameter => parameter.Value));
}
