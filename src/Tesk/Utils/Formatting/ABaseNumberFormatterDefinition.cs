using Engine.Assets;
using Tesk.Utils.Helpers;

namespace Tesk.Utils.Formatting;

/// <summary>How one kind of number is written, chosen in data.</summary>
public abstract class ABaseNumberFormatterDefinition : DataAsset, INumberFormatter
{
    public virtual string FormatValue(int value) => FormatValue((double)value);

    public virtual string FormatValue(float value) => FormatValue(FormatHelper.ToDouble(value));

    public abstract string FormatValue(double value);
}
