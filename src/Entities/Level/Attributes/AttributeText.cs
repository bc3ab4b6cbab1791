using System.Globalization;
using Tesk.Utils.Formatting;

namespace Entities.Level.Attributes;

/// <summary>Writes the values of towers as the player reads them.</summary>
public static class AttributeText
{
    /// <summary>Without a formatter the number stands as it is.</summary>
    public static string Write(object? value, ABaseNumberFormatterDefinition? formatter) => value switch
    {
        int number when formatter is not null => formatter.FormatValue(number),
        float number when formatter is not null => formatter.FormatValue(number),
        double number when formatter is not null => formatter.FormatValue(number),
        IFormattable other => other.ToString(null, CultureInfo.InvariantCulture),
        _ => value?.ToString() ?? "",
    };

    /// <summary>What a tier makes of a value: whole numbers stay whole, cut towards zero.</summary>
    public static object Multiply(object value, float multiplier) => value switch
    {
        int number => (int)(number * multiplier),
        float number => number * multiplier,
        double number => number * multiplier,
        _ => value,
    };
}
