using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Utils.Helpers.Random;

namespace Tesk.UniversalOffers;

/// <summary>One of the offers that a table may draw.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class OfferRollTableRecord
{
    [JsonProperty("Offer")]
    public ABaseOfferDefinitionProvider? _Offer;

    /// <summary>How often it comes, against the other records.</summary>
    [JsonProperty("Freq")]
    public float _Frequency = 1;
}

/// <summary>Offers of which one is drawn.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class OfferRollTableDefinition : SavedDefinition
{
    [JsonProperty("Records")]
    public List<OfferRollTableRecord?> _Records = [];

    public bool TryGenerateOffer(
        [NotNullWhen(true)] out ABaseOfferDefinitionProvider? offer, Predicate<ABaseOfferDefinitionProvider>? filter = null) =>
        TryGenerateOffer<ABaseOfferDefinitionProvider>(out offer, filter);

    /// <param name="filter">Also has to see to it that the offer is available.</param>
    public bool TryGenerateOffer<T>([NotNullWhen(true)] out T? offer, Predicate<T>? filter = null) where T : ABaseOfferDefinitionProvider
    {
        var bag = new WeightedRandomBag<T>();
        foreach (var record in _Records)
        {
            if (record?._Offer is T candidate && filter?.Invoke(candidate) != false)
                bag.AddEntry(candidate, record._Frequency);
        }

        return bag.TryGetRandom(out offer);
    }
}

/// <summary>The list of all tables that draw offers.</summary>
public sealed class OfferRollTableDefinitionsTranslator : ADefinitionsTranslator<OfferRollTableDefinition, OfferRollTableDefinitionsTranslator>;
