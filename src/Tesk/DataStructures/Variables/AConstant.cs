using Engine.Assets;
using Engine.Objects;

namespace Tesk.DataStructures.Variables;

/// <summary>A shared value that never changes while the game runs.</summary>
public abstract class AConstant : DataAsset;

/// <summary>The same with its type. It can stand wherever its value is asked for.</summary>
public abstract class AConstant<T> : AConstant
{
    public T _Value = default!;

    public T Value => _Value;

    public static implicit operator T(AConstant<T> constant) => constant.Value;
}

public sealed class TemplateObjectReference : AConstant<ITemplate>;
