using Engine.Text;
using Engine.Tweening;

namespace Tesk.Core.ExtensionMethods;

public static partial class TweeningExtensions
{
    /// <summary>Writes a text letter by letter over the one in the field.</summary>
    /// <param name="richText">Whether "&lt;...&gt;" is a tag, which appears as a whole.</param>
    /// <param name="scramble">The letters that stand where the text has not come yet.</param>
    public static Tween TweenText(
        this TextInput field,
        string endText,
        float duration,
        bool richText = true,
        Scramble scramble = Scramble.None,
        string? scrambleChars = null) =>
        Tweens.Type(() => field.Text, text => field.Text = text, endText, duration, richText, scramble, scrambleChars)
            .SetTarget(field);
}
