using Tesk.Core.Data;

namespace Tesk.View.Windows;

/// <summary>The result that a window gives when the back key closes it.</summary>
public abstract class ACustomReturnValue : EnhancedDataAsset
{
    public abstract object? GetValue();
}

/// <summary>A result that is written in the data.</summary>
public abstract class ACustomReturnValue<T> : ACustomReturnValue
{
    public T Value = default!;

    public override object? GetValue() => Value;
}

public sealed class BoolReturnValue : ACustomReturnValue<bool>;

public sealed class IntReturnValue : ACustomReturnValue<int>;

public sealed class StringReturnValue : ACustomReturnValue<string>;
