using System.Diagnostics.CodeAnalysis;

namespace Engine.Objects;

/// <summary>Something that can be destroyed while references to it remain.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}

/// <summary>Asks whether a thing is still there. Null may be asked as well.</summary>
public static class Existence
{
    /// <summary>False for null and for what was destroyed. Plain null checks on scene objects see only the first.</summary>
    public static bool Exists([NotNullWhen(true)] this object? thing) =>
        thing is IDestroyable destroyable ? !destroyable.IsDestroyed : thing is not null;

    /// <summary>The thing itself, or null when it was destroyed: for ?? and ?. on scene objects.</summary>
    public static T? OrNull<T>(this T? thing) where T : class => thing.Exists() ? thing : null;
}
