using Engine.Assets;

namespace Tesk.DataStructures.Variables;

/// <summary>A shared value that never changes while the game runs.</summary>
public abstract class AConstant : DataAsset;

public abstract class AConstant<T> : AConstant
{
    private T _value = default!;

    public T Value => _value;

    public static implicit operator T(AConstant<T> constant) => constant.Value;
}
