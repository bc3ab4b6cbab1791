using Engine.Assets;

namespace Tesk.Saving.DefinitionTranslation;

/// <summary>Lets an id from old saves lead to a definition of today, whatever its kind.</summary>
public interface IDefinitionsTranslator : IConverterProvider
{
    bool TryAddMigrationPreset(string id, DataAsset definition);
}

/// <summary>Finds the definition that a save names by its id.</summary>
public interface IDefinitionsTranslator<T> : IDefinitionsTranslator
{
    IReadOnlyList<T?> Definitions { get; }

    T? GetDefinition(string? id);

    bool TryAddMigrationPreset(string id, T definition);
}
