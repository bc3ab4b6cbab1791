using System.Globalization;
using System.Numerics;

namespace Tesk.DataStructures.Variables;

/// <summary>A yes or no that each start of the game sets back.</summary>
public sealed class BoolVariable : ASimpleVariable<bool>;

/// <summary>A whole number that each start of the game sets back.</summary>
public sealed class IntVariable : ASimpleVariable<int>;

/// <summary>A number that reads as text with two decimals; each start of the game sets it back.</summary>
public sealed class FloatVariable : ASimpleVariable<float>
{
    public override string ToString() => Value.ToString("0.00", CultureInfo.CurrentCulture);
}

/// <summary>Like <see cref="FloatVariable"/>, for values that need more digits.</summary>
public sealed class DoubleVariable : ASimpleVariable<double>
{
    public override string ToString() => Value.ToString("0.00", CultureInfo.CurrentCulture);
}

/// <summary>A text that lasts until the game ends, such as the name of the signed-in player.</summary>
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
