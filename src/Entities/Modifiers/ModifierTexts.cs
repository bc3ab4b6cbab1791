using Engine.Text;
using Entities.View;
using Tesk.Modifiers;
using Tesk.Modifiers.Variables;

namespace Entities.Modifiers;

/// <summary>Shows players how much a modifier changes.</summary>
public static class ModifierTexts
{
    /// <summary>
    /// Percentages of talents, skills and rules are added up before they apply to the base value. Unless the label says so, players
    /// expect a percentage of what they have.
    /// </summary>
    /// <param name="label">A label for the value alone. Sentences have their own words for this.</param>
    /// <param name="value">The formatted value.</param>
    /// <param name="modifier">Null if the value isn't that of a modifier.</param>
    public static void ShowValue(this Label label, string value, IModifier? modifier)
    {
        if (value.EndsWith('%') && modifier is IFloatModifier { Type: FloatModifierType.AdditivePercentage or FloatModifierType.AdditiveFraction })
            label.Show("Common/OfBase", ("value", value));
        else
            label.Show(value);
    }
}
