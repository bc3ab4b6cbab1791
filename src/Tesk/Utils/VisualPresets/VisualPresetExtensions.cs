using Tesk.Localization;

namespace Tesk.Utils.VisualPresets;

/// <summary>Reaches the texts of a look before it is shown.</summary>
public static class VisualPresetExtensions
{
    /// <summary>Lets a caller fill in the named places of a look's texts before it is shown.</summary>
    public static void PopulateLocalizedStrings(this IEnumerable<VisualPresetBundle?>? bundles, Action<LocalizedTextField?>? populate)
    {
        foreach (var bundle in bundles ?? [])
            bundle.PopulateLocalizedStrings(populate);
    }

    /// <summary>The texts of the bundle's own list; looks that it shares with others are left alone.</summary>
    public static void PopulateLocalizedStrings(this VisualPresetBundle? bundle, Action<LocalizedTextField?>? populate)
    {
        if (bundle?.TryGetPreset<LocalizedStringVisualPreset>(out var preset) == true)
            preset.PopulateLocalizedStrings(populate);
    }

    public static void PopulateLocalizedStrings(this LocalizedStringVisualPreset preset, Action<LocalizedTextField?>? populate)
    {
        foreach (var element in preset.Elements)
            populate?.Invoke(element.PresetValue);
    }
}
