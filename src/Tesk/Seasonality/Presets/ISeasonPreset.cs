using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Tesk.Seasonality.Season;

namespace Tesk.Seasonality.Presets;

/// <summary>An entry of the calendar.</summary>
public interface ISeasonPreset
{
    IEnumerable<SeasonPrototype> GeneratePrototypes(SeasonGeneratorContext context);
}

/// <summary>An entry that comes again.</summary>
public interface IIndexedSeasonPreset : ISeasonPreset
{
    /// <returns>False for a season before the first or after the last one.</returns>
    bool TryGeneratePrototype(int index, [NotNullWhen(true)] out SeasonPrototype? prototype);
}

/// <summary>An entry of the calendar with an id, by which its seasons are found again.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class ASeasonPreset : ISeasonPreset
{
    [JsonProperty("id")]
    public string _ID = "";

    public abstract IEnumerable<SeasonPrototype> GeneratePrototypes(SeasonGeneratorContext context);
}

/// <summary>Makes seasons of calendar entries, and gives those that exist their new dates.</summary>
public static class SeasonPresetExtensions
{
    /// <summary>Adds the seasons that are due. Those that exist already take over new dates.</summary>
    /// <param name="definitionOf">Null leaves the season out.</param>
    /// <param name="updatesDefinitions">Whether a season that has not begun yet may get another definition.</param>
    internal static void UpdateInstances(
        this IEnumerable<ISeasonPreset?> presets,
        Dictionary<SeasonIdentifier, SeasonInstance> instances,
        SeasonGeneratorContext context,
        Func<SeasonIdentifier, SeasonDefinition?> definitionOf,
        bool updatesDefinitions = false)
    {
        foreach (var prototype in presets.SelectMany(preset => preset?.GeneratePrototypes(context) ?? []))
        {
            if (definitionOf(prototype.ID) is not { } definition)
                continue;

            if (!instances.TryGetValue(prototype.ID, out var instance))
            {
                instances.Add(prototype.ID, new SeasonInstance(prototype, definition));
                continue;
            }

            instance.TryRefreshFromPrototype(prototype);
            if (updatesDefinitions && instance.CurrentState == SeasonState.Upcoming)
                instance.TryUpdateDefinition(definition);
        }
    }
}
