using System.Globalization;
using Tesk.Utils.Formatting;

namespace Entities.Level.Skills;

/// <summary>
/// Shows a percentage of the ship's base hull or shield as points, which players can check against its bars. Talents don't change them.
/// </summary>
public sealed class ShipPointsFormatterDefinition : ABaseNumberFormatterDefinition
{
    public bool _IsShield;

    public override string FormatValue(double value)
    {
        double baseValue = _IsShield ? GameplayGlobalData.BasePlayerMaxShield : GameplayGlobalData.BasePlayerMaxHealth;
        return (baseValue * value / 100).ToString("+0;-0", CultureInfo.InvariantCulture);
    }
}
