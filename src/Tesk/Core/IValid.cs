namespace Tesk.Core;

/// <summary>Something that can say whether it is complete enough to be used.</summary>
public interface IValid
{
    bool IsValid { get; }
}
