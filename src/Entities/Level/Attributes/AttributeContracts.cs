using System.Diagnostics.CodeAnalysis;

namespace Entities.Level.Attributes;

/// <summary>One attribute's value at every level.</summary>
public interface IAttributeField
{
    AttributeDefinition? Definition { get; }

    /// <summary>An int or a float.</summary>
    object GetValue(int level);
}

/// <summary>Something that has attributes: a kind of tower, a kind of enemy.</summary>
public interface IAttributeHolder
{
    /// <param name="level">Null asks for the holder's own level.</param>
    bool TryGetAttributeValue(AttributeDefinition attribute, [NotNullWhen(true)] out IComparable? value, int? level = null);

    bool IsAttributeLevelable(AttributeDefinition attribute);
}

/// <summary>Takes the attributes that it knows and passes over the others.</summary>
public interface IAttributeApplier
{
    /// <typeparam name="T">Int or float; a value of the wrong kind is passed over too.</typeparam>
    void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value) where T : struct;
}

/// <summary>What a tier makes of an attribute.</summary>
public sealed class AttributeMultiplier
{
    public AttributeDefinition? _Attribute;
    public float _Multiplier = 1;

    public AttributeMultiplier()
    {
    }

    public AttributeMultiplier(AttributeDefinition? attribute, float multiplier)
    {
        (_Attribute, _Multiplier) = (attribute, multiplier);
    }

    public AttributeDefinition? Attribute => _Attribute;

    public float Multiplier => _Multiplier;
}

/// <summary>Finds what a tier makes of one attribute.</summary>
public static class AttributeMultiplierExtensions
{
    /// <summary>1 for an attribute that the list doesn't name.</summary>
    public static float Of(this IReadOnlyList<AttributeMultiplier>? multipliers, AttributeDefinition? attribute)
    {
        for (int i = 0; i < multipliers?.Count; i++)
        {
            if (multipliers[i].Attribute == attribute)
                return multipliers[i].Multiplier;
        }

        return 1;
    }
}
