using System.Diagnostics.CodeAnalysis;
using Engine.Signals;
using Newtonsoft.Json;
using Tesk.Saving.DefinitionTranslation;

namespace Tesk.UniversalOffers;

/// <summary>Something that can hold a sale open, such as a season.</summary>
public interface ISaleTriggerOwner;

/// <summary>One hold on a sale. Each owner has no more than one.</summary>
public sealed record SaleTriggerMetadata(ISaleTriggerOwner? Owner);

/// <summary>Ties those who hold sales to the offers that show them. It is never saved: holders begin anew at each start.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SaleTriggerDefinition : SavedDefinition
{
    private readonly Dictionary<ABaseOfferDefinitionProvider, SaleTriggerRecord> _currentRecords = [];

    public Signal StateChanged { get; } = new();

    public bool Set(ABaseOfferDefinitionProvider provider, SaleTriggerMetadata metadata, bool state) =>
        state ? Add(provider, metadata) : Remove(provider, metadata);

    /// <returns>False when the owner holds that sale already.</returns>
    public bool Add(ABaseOfferDefinitionProvider provider, SaleTriggerMetadata metadata)
    {
        if (!_currentRecords.TryGetValue(provider, out var record))
            _currentRecords[provider] = record = new SaleTriggerRecord();

        if (record.Metadata.Contains(metadata))
            return false;

        record.Metadata.Add(metadata);
        StateChanged.Dispatch();
        return true;
    }

    public bool Remove(ABaseOfferDefinitionProvider provider, SaleTriggerMetadata metadata) => Remove(provider, metadata.Equals);

    public bool Remove(ABaseOfferDefinitionProvider provider, Predicate<SaleTriggerMetadata> isMeant)
    {
        if (!_currentRecords.TryGetValue(provider, out var record) || record.Metadata.RemoveAll(isMeant) == 0)
            return false;

        if (record.Metadata.Count == 0)
            _currentRecords.Remove(provider);

        StateChanged.Dispatch();
        return true;
    }

    /// <summary>Who holds the sale; false when nobody does.</summary>
    public bool TryGet(ABaseOfferDefinitionProvider provider, [NotNullWhen(true)] out List<SaleTriggerMetadata>? metadata) =>
        (metadata = _currentRecords.GetValueOrDefault(provider)?.Metadata) is not null;

    public void Clear()
    {
        _currentRecords.Clear();
        StateChanged.Dispatch();
    }

    private sealed class SaleTriggerRecord
    {
        public List<SaleTriggerMetadata> Metadata { get; } = [];
    }
}

/// <summary>The list of all triggers. The offer service clears each of them when it starts.</summary>
public sealed class SaleTriggerDefinitionsTranslator : ADefinitionsTranslator<SaleTriggerDefinition, SaleTriggerDefinitionsTranslator>;
