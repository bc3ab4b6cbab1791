namespace Tesk.Purchasing.Stores;

/// <summary>How often a product can be bought, and whether it lasts.</summary>
public enum ProductType
{
    /// <summary>Can be bought again and again.</summary>
    Consumable = 0,

    /// <summary>Is bought once and kept.</summary>
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>A product as the game asks a store for it.</summary>
/// <param name="StoreSpecificID">What this store calls it.</param>
public sealed record ProductDefinition(string ID, string StoreSpecificID, ProductType Type = ProductType.Consumable);

/// <summary>How a store presents a product, in the player's language and currency.</summary>
/// <param name="LocalizedPriceString">The price with its currency, ready to be shown.</param>
public sealed record ProductMetadata(
    string LocalizedPriceString, string LocalizedTitle, string LocalizedDescription, string IsoCurrencyCode, decimal LocalizedPrice);

/// <summary>What a store answers for one product. With a transaction id it is a purchase that is still open.</summary>
public sealed record ProductDescription(
    ProductDefinition Definition, ProductMetadata Metadata, string? Receipt = null, string? TransactionID = null);

/// <summary>A product of the store, or one purchase of it: then it carries receipt and transaction id.</summary>
public sealed record Product(ProductDefinition Definition, ProductMetadata Metadata)
{
    public string ID => Definition.ID;

    public bool AvailableToPurchase { get; init; }

    public string? Receipt { get; init; }

    public string? TransactionID { get; init; }

    public bool HasReceipt => !string.IsNullOrEmpty(Receipt);
}
