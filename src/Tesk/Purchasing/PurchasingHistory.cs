using Newtonsoft.Json;
using Tesk.Saving;

namespace Tesk.Purchasing;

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
    /// <summary>A store repeats itself soon or never.</summary>
    private const int MAX_GRANTED = 200;

    [JsonProperty("Products")]
    public Dictionary<string, PurchasingHistoryProductEntry> _productEntriesDict = [];

    /// <summary>The purchases that the player has received, by their transaction ids, the latest last.</summary>
    [JsonProperty("Granted")]
    private List<string> _granted = [];

    public bool IsGranted(string transactionID) => _granted.Contains(transactionID);

    public void AddGranted(string transactionID)
    {
        _granted.Add(transactionID);
        if (_granted.Count > MAX_GRANTED)
            _granted.RemoveAt(0);
    }
}

public sealed class PurchasingHistorySaveVariable : APersistentVariableDirty<PurchasingHistorySaveData>;
