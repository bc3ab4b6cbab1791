using Engine.Objects;

namespace Entities.Pooling;

/// <summary>So many copies of a template are to lie ready in a pool.</summary>
public sealed class PoolingRequirement(string poolID, ITemplate template)
{
    public string PoolID { get; } = poolID;

    public ITemplate Template { get; } = template;

    public int Count { get; set; }
}

/// <summary>What a scene wants to have in its pools before it begins.</summary>
public sealed class PoolingRequirements
{
    private readonly List<PoolingRequirement> _requirements = [];

    public IReadOnlyList<PoolingRequirement> Requirements => _requirements;

    public PoolingRequirement GetOrAddRequirement(string poolID, ITemplate template)
    {
        var requirement = Find(poolID, template);
        if (requirement is null)
            _requirements.Add(requirement = new PoolingRequirement(poolID, template));

        return requirement;
    }

    /// <summary>Where both want copies of the same, there will be enough for both together.</summary>
    public void MergeAdditive(PoolingRequirements other) => Merge(other, static (own, others) => own + others);

    /// <summary>Where both want copies of the same, there will be enough for one at a time.</summary>
    public void MergeExcessive(PoolingRequirements other) => Merge(other, Math.Max);

    /// <summary>Makes the pools anew, each once, and fills them.</summary>
    public void InitializePools(SpawnPoolRegistry registry)
    {
        foreach (var wanted in _requirements.GroupBy(static requirement => requirement.PoolID))
        {
            var pool = registry.GetClearPool(wanted.Key);
            foreach (var requirement in wanted)
                pool?.CreateTemplatePool(new TemplatePool(requirement.Template) { _PreloadAmount = requirement.Count });
        }
    }

    private void Merge(PoolingRequirements other, Func<int, int, int> resolve)
    {
        foreach (var requirement in _requirements)
        {
            if (other.Find(requirement.PoolID, requirement.Template) is { } same)
                requirement.Count = resolve(requirement.Count, same.Count);
        }
    }

    private PoolingRequirement? Find(string poolID, ITemplate template) =>
        _requirements.Find(requirement => requirement.PoolID == poolID && requirement.Template == template);
}
