using Newtonsoft.Json;
using Tesk.Saving;

namespace Tesk.Purchasing;

/// <summary>
/// All purchases that the player has ever paid for. They stay when the player continues with another game, which then grants those that it
/// lacks.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class PaidPurchasesSaveData : APersistentVariableSaveObjectDirty
{
    [JsonProperty("Products")]
    private SortedDictionary<string, string> _products = new(StringComparer.Ordinal);

    /// <summary>The product of each purchase by its transaction id. Never remove any.</summary>
    public IReadOnlyDictionary<string, string> Products => _products;

    /// <returns>False if the purchase is known or has no id.</returns>
    public bool TryAdd(string? transactionID, string? productID)
    {
        if (string.IsNullOrEmpty(transactionID) || string.IsNullOrEmpty(productID) || !_products.TryAdd(transactionID, productID))
            return false;

        SetDirty(DirtyFlag.OnEndOfFrame);
        return true;
    }
}

/// <summary>The saved variable that holds the paid purchases. Save it in a file that stays when the player's progress is replaced.</summary>
public sealed class PaidPurchasesVariable : APersistentVariableDirty<PaidPurchasesSaveData>, IMergeableSave
{
    public string GetText() => ToText(GetValue());

    public bool Merge(string text)
    {
        if (!JsonDataStorageUtils.TryDeserialize<PaidPurchasesSaveData>(text, out var other))
            return false;

        int newCount = other.Products.Count(purchase => GetValue().TryAdd(purchase.Key, purchase.Value));
        if (newCount > 0)
            ForceUpdate();

        return newCount > 0;
    }
}
