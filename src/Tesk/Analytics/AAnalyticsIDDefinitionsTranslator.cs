using Engine.Assets;
using Tesk.Saving.DefinitionTranslation;

namespace Tesk.Analytics;

/// <summary>Translates definitions that appear in saves and in analytics.</summary>
public abstract class AAnalyticsIDDefinitionsTranslator<TDefinition, TTranslator> : ADefinitionsTranslator<TDefinition, TTranslator>
    where TDefinition : DataAsset, ISavedDefinition, IAnalyticsIdentifiable
    where TTranslator : AAnalyticsIDDefinitionsTranslator<TDefinition, TTranslator>, new();

/// <inheritdoc/>
public abstract class AAnalyticsIDDefinitionsTranslator<TDefinition, TInvalidatedDefinition, TTranslator>
    : ADefinitionsTranslator<TDefinition, TInvalidatedDefinition, TTranslator>
    where TDefinition : DataAsset, ISavedDefinition, IAnalyticsIdentifiable
    where TInvalidatedDefinition : TDefinition, new()
    where TTranslator : AAnalyticsIDDefinitionsTranslator<TDefinition, TInvalidatedDefinition, TTranslator>, new();
