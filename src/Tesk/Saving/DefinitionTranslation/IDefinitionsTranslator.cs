using Engine.Assets;

namespace Tesk.Saving.DefinitionTranslation;

public interface IDefinitionsTranslator : IConverterProvider
{
    bool TryAddMigrationPreset(string id, DataAsset definition);
}

public interface IDefinitionsTranslator<T> : IDefinitionsTranslator
{
    IReadOnlyList<T?> Definitions { get; }

    T? GetDefinition(string? id);

    bool TryAddMigrationPreset(string id, T definition);
}
