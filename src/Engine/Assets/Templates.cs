using System.Reflection;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>The templates of the program by name: all that stand in static read-only fields, alone or as a list.</summary>
public static class Templates
{
    private static readonly Lazy<Dictionary<string, ITemplate>> ByName = new(Collect);

    public static IReadOnlyCollection<ITemplate> All => ByName.Value.Values;

    public static ITemplate? Find(string name) => ByName.Value.GetValueOrDefault(name);

    private static Dictionary<string, ITemplate> Collect()
    {
        const BindingFlags STATIC =
            BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var templates = new Dictionary<string, ITemplate>();
        foreach (var type in TypeTable.OwnTypes.Where(type => !type.ContainsGenericParameters))
        {
            foreach (var template in type.GetFields(STATIC).SelectMany(TemplatesOf))
            {
                // Lists may hold templates that stand in fields of their own.
                if (!templates.TryAdd(template.Name, template) && templates[template.Name] != template)
                    throw new InvalidOperationException($"Two templates are named '{template.Name}'.");
            }
        }

        return templates;
    }

    private static IEnumerable<ITemplate> TemplatesOf(FieldInfo field)
    {
        if (typeof(ITemplate).IsAssignableFrom(field.FieldType))
            return field.GetValue(null) is ITemplate template ? [template] : [];

        bool isList = typeof(IEnumerable<ITemplate>).IsAssignableFrom(field.FieldType);
        return isList && field.GetValue(null) is IEnumerable<ITemplate> templates ? templates : [];
    }
}
