using System.Reflection;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>A name that a field had before; files that use it are still read.</summary>
[AttributeUsage(AttributeTargets.Field, AllowMultiple = true)]
public sealed class FormerNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>A field that code fills while the game runs and no file names.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RuntimeAttribute : Attribute;

/// <summary>
/// The fields of a class that its files fill: those named <c>_Upper</c>, whatever their access, and the public ones.
/// </summary>
public static class AuthoredFields
{
    private const BindingFlags DECLARED =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, FieldInfo[]> Known = [];

    /// <summary>From the base class down, in the order of their declaration.</summary>
    public static FieldInfo[] Of(Type type)
    {
        lock (Known)
        {
            if (Known.TryGetValue(type, out var fields))
                return fields;

            var above = type.BaseType is { } parent ? Of(parent) : [];
            return Known[type] = [.. above, .. type.GetFields(DECLARED).Where(IsAuthored)];
        }
    }

    /// <summary>What the code declares as always there has to be in the data.</summary>
    public static bool MayBeNull(FieldInfo field) =>
        field.Module.ResolveField(field.MetadataToken)!.FieldType.IsGenericParameter
        || new NullabilityInfoContext().Create(field).ReadState != NullabilityState.NotNull;

    /// <summary>Whether the code declares that the list may hold null.</summary>
    internal static bool MayHaveGaps(FieldInfo field)
    {
        var list = new NullabilityInfoContext().Create(field);
        return (list.ElementType ?? list.GenericTypeArguments.FirstOrDefault())?.ReadState != NullabilityState.NotNull;
    }

    /// <summary>Things that data refers to and does not hold: they are neither copied nor looked into.</summary>
    internal static bool IsReference(object value) =>
        value is IShared or ITemplate or SceneObject or Component or Transform or Type or Delegate;

    private static bool IsAuthored(FieldInfo field) =>
        (field.IsPublic || field.Name is ['_', >= 'A' and <= 'Z', ..])
        && !field.IsDefined(typeof(RuntimeAttribute))
        && !typeof(Delegate).IsAssignableFrom(field.FieldType);
}
