using Engine.Drawing;

namespace Tesk.Utils.Helpers;

/// <summary>Reads colours written as hexadecimal digits.</summary>
public static class ColorHelper
{
    /// <summary>Reads "RRGGBB" or "RRGGBBAA", with or without "#".</summary>
    public static Color ConvertStringToColor(string hex)
    {
        string digits = hex.Replace("#", "");
        return Color.TryParse(digits.Length == 8 ? digits : digits[..6], out var color)
            ? color
            : throw new FormatException($"'{hex}' is not a colour.");
    }
}
