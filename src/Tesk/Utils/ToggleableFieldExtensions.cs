namespace Tesk.Utils;

/// <summary>Turns values that can be switched off into values that can be missing, and back.</summary>
public static class ToggleableFieldExtensions
{
    /// <summary>The value when switched on, else null.</summary>
    public static T? ToNullable<T>(this ToggleableField<T> field) where T : struct =>
        field.IsToggled ? field.Field : null;

    /// <summary>Switched on when there is a value.</summary>
    public static ToggleableField<T> ToToggleableField<T>(this T? nullable) where T : struct =>
        new(nullable.GetValueOrDefault(), nullable.HasValue);

    /// <summary>The value when switched on, else the type's default.</summary>
    public static T? EvaluateField<T>(this ToggleableField<T> field) => field.IsToggled ? field.Field : default;

    /// <summary>All values, whether switched on or not.</summary>
    public static IEnumerable<T> ToValueList<T>(this IEnumerable<ToggleableField<T>> fields) =>
        fields.Select(field => field.Field);

    public static IEnumerable<T> ToValueListFiltered<T>(this IEnumerable<ToggleableField<T>?> fields, bool toggled) =>
        from field in fields where field?.IsToggled == toggled select field.Field;

    /// <summary>Each value in a new field that is switched off.</summary>
    public static IEnumerable<ToggleableField<T>> ToToggleableList<T>(this IEnumerable<T> values) =>
        values.Select(value => new ToggleableField<T>(value, false));
}
