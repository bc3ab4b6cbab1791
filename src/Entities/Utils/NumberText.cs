using System.Globalization;
using Tesk.Core.Utils;
using Tesk.Utils.Formatting;

namespace Entities.Utils;

/// <summary>Writes stats such as power, damage and hull, with no more digits than players need. Amounts of money have formats of their own.</summary>
public static class NumberText
{
    private const float MIN_WHOLE_NUMBER = 100;
    private const float MIN_GROUPED_NUMBER = 1000;

    /// <summary>From here on, thousands are enough, as in balances.</summary>
    private const float MIN_SHORT_NUMBER = 1_000_000;

    /// <summary>Returns texts such as "7.8", "754", "10,715" and "12,345K".</summary>
    public static string Format(float value) => MathF.Abs(value) switch
    {
        // Battles write these on every hit, and the runtime caches the texts of small integers.
        < MIN_GROUPED_NUMBER when float.IsInteger(value) => ((int)value).ToString(CultureInfo.InvariantCulture),
        < MIN_WHOLE_NUMBER => value.ToString("0.#", CultureInfo.InvariantCulture),
        < MIN_SHORT_NUMBER => value.ToString("#,0", CultureInfo.InvariantCulture),
        _ => LargeNumberFormatter.Convert(value, MathHelper.RoundingMode.Floor, MIN_SHORT_NUMBER, minSignificantDigits: 0, useThousandSeparatorComma: true),
    };

    /// <summary>Writes a plus before gains. Empty if nothing changes.</summary>
    public static string FormatChange(float value) => MathF.Round(value, 1) == 0 ? "" : (value > 0 ? "+" : "") + Format(value);

    /// <summary>Returns texts such as "x1.04", "x6.8" and "x152".</summary>
    public static string FormatFactor(float factor) => "x" + factor.ToString(factor < 10 ? "0.##" : "#,0", CultureInfo.InvariantCulture);
}
