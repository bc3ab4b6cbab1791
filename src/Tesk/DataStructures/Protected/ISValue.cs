namespace Tesk.DataStructures.Protected;

/// <summary>A number that stands in memory only in scrambled form.</summary>
public interface ISValue<T> : IDisposable
{
    T Value { get; set; }
}
