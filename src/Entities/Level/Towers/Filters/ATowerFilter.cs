using Entities.Level.Board;
using Entities.Level.Towers.Definitions;

namespace Entities.Level.Towers.Filters;

/// <summary>Which towers a rule is about.</summary>
public abstract class ATowerFilter
{
    public abstract bool Check(TowerInstance tower);
}

public sealed class TowerCategoryFilter : ATowerFilter
{
    public List<TowerCategoryDefinition> _Categories = [];

    public override bool Check(TowerInstance tower) => tower.Definition.Category is { } category && _Categories.Contains(category);
}

public sealed class TowerDefinitionFilter : ATowerFilter
{
    public List<ATowerDefinition> _Definitions = [];

    public override bool Check(TowerInstance tower) => _Definitions.Contains(tower.Definition);
}

public sealed class TowerPatternFilter : ATowerFilter
{
    public List<PatternDefinition> _Patterns = [];

    public override bool Check(TowerInstance tower) => _Patterns.Contains(tower.Definition.PatternDefinition);
}
