using Newtonsoft.Json;
using Tesk.Saving;

namespace Tesk.Purchasing;

/// <summary>How often the player has received one product.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class PurchasingHistoryProductEntry
{
    [JsonProperty]
    public int _ClaimCount = 1;

    public bool WasClaimed => _ClaimCount > 0;

    public void AddClaim() => _ClaimCount++;
}

/// <summary>
/// What was ever bought for money. It is saved together with the player's other saves, so that the list of granted
/// purchases and what they gave agree after any crash.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class PurchasingHistorySaveData : APersistentVariableSaveObjectDirty
{
    [JsonProperty("Products")]
    public Dictionary<string, PurchasingHistoryProductEntry> _productEntriesDict = [];

    /// <summary>
    /// The transaction ids of all purchases that the player has received. None is ever forgotten: what is bought only once
    /// comes again with each restore.
    /// </summary>
    [JsonProperty("Granted")]
    private HashSet<string> _granted = [];

    public bool IsGranted(string transactionID) => _granted.Contains(transactionID);

    public void AddGranted(string transactionID) => _granted.Add(transactionID);
}

/// <summary>The place in the save where the store service keeps what was bought.</summary>
public sealed class PurchasingHistorySaveVariable : APersistentVariableDirty<PurchasingHistorySaveData>;
