using Engine.Assets;
using Newtonsoft.Json;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Seasonality.Modules;
using Tesk.Seasonality.Presets;

namespace Tesk.Seasonality.Season;

/// <summary>Adds the seasons that are due to those that exist.</summary>
public interface ISeasonUpdater
{
    void UpdateInstances(ref Dictionary<SeasonIdentifier, SeasonInstance> instances, DateTime currentTime);
}

/// <summary>What a season consists of, and when it comes.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SeasonDefinition : SavedDefinition, ISeasonUpdater
{
    /// <summary>Seasons of a definition that is switched off stay in the save and do nothing.</summary>
    [JsonProperty("enabled")]
    public bool _Enabled = true;

    [JsonProperty("presets")]
    [FormerName("_Templates")]
    public List<ISeasonPreset?> _Presets = [];

    /// <summary>Each season runs copies of its own.</summary>
    public List<ASeasonModule?> _ModulesTemplates = [];

    public bool Enabled => _Enabled;

    public IReadOnlyList<ISeasonPreset?> Presets => _Presets;

    public IReadOnlyList<ASeasonModule?> ModulesTemplates => _ModulesTemplates;

    /// <summary>The templates by their ids, as remote data names them.</summary>
    [JsonProperty("modules", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Dictionary<string, ASeasonModule> ModulesTemplatesDictionary
    {
        get
        {
            var modules = new Dictionary<string, ASeasonModule>();
            foreach (var module in _ModulesTemplates.OfType<ASeasonModule>())
                modules[module.UniqueID] = module;

            return modules;
        }
        set => _ModulesTemplates = [.. value.Values];
    }

    public IEnumerable<ASeasonModule> GetModuleInstances() => _ModulesTemplates.OfType<ASeasonModule>().Select(DeepCopy.Of);

    public List<T> GetModuleTemplates<T>(Func<T, bool>? filter = null) => [.. _ModulesTemplates.OfType<T>().Where(filter ?? (static _ => true))];

    public void UpdateInstances(ref Dictionary<SeasonIdentifier, SeasonInstance> instances, DateTime currentTime) =>
        _Presets.UpdateInstances(instances, new SeasonGeneratorContext(currentTime), _ => this);

    /// <summary>Names the services that the modules need.</summary>
    public void PopulateDependencies(HashSet<Type> dependencies)
    {
        for (int i = 0; i < _ModulesTemplates.Count; i++)
        {
            if (_ModulesTemplates[i] is { } module)
                module.PopulateDependencies(dependencies);
            else
                Debug.LogError($"[{nameof(SeasonDefinition)}] Module template at index {i} is null. Skipping.");
        }
    }
}

/// <summary>The list of all definitions. The season service asks each of them for the seasons that are due.</summary>
public sealed class SeasonDefinitionTranslator : ADefinitionsTranslator<SeasonDefinition, SeasonDefinitionTranslator>;
