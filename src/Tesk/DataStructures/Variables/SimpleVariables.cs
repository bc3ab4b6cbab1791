using System.Globalization;
using System.Numerics;

namespace Tesk.DataStructures.Variables;

public sealed class BoolVariable : ASimpleVariable<bool>;

public sealed class IntVariable : ASimpleVariable<int>;

public sealed class FloatVariable : ASimpleVariable<float>
{
    public override string ToString() => Value.ToString("0.00", CultureInfo.CurrentCulture);
}

public sealed class DoubleVariable : ASimpleVariable<double>
{
    public override string ToString() => Value.ToString("0.00", CultureInfo.CurrentCulture);
}

public sealed class StringVariable : ASimpleVariable<string>;

public sealed class Vector2Variable : ASimpleVariable<Vector2>;

public sealed class Vector3Variable : ASimpleVariable<Vector3>;

/// <summary>Starts with a copy of its authored list, so that what the game adds never reaches the data.</summary>
public sealed class ListOfStringsVariable : ASimpleVariable<List<string>?>
{
    public override string ToString() => string.Join(", ", Value ?? []);

    protected override List<string>? Copy(List<string>? value) => value is null ? null : [.. value];
}

public sealed class FloatRangeVariable : ASimpleVariable<FloatRange>
{
    public override string ToString() => $"[L: {Value.LowerLimit} ] [U: {Value.UpperLimit} ]";
}
