using Newtonsoft.Json;
using Tesk.CurrencySystem.Pockets;
using Tesk.DataStructures.Protected;
using Tesk.Serialization;

namespace Tesk.CurrencySystem.Regen;

/// <summary>A saved balance that refills, with the moment from which its steps are counted.</summary>
[JsonTypeName("_CRInt")]
public sealed class CurrencyPocketRegenIntSO : CurrencyPocketIntSO
{
    public CurrencyPocketRegenIntSO(string currencyID, int value, int initialDeposit) : base(currencyID, value) =>
        InitialDeposit = initialDeposit;

    [JsonConstructor]
    private CurrencyPocketRegenIntSO() : this("", 0, 0)
    {
    }

    [JsonProperty("i")]
    public int ProtectedInitialDeposit { get; private set; }

    /// <summary>Universal time, which no journey changes; null while nothing refills.</summary>
    [JsonProperty("rgn")]
    public DateTime? RegenStartTime { get; set; }

    /// <summary>What a clock has shown before it was set back: time until then was paid for already. Null when the clock is past it.</summary>
    [JsonProperty("cnt", NullValueHandling = NullValueHandling.Ignore)]
    public DateTime? CountedUntil { get; set; }

    public int InitialDeposit
    {
        get => SInt.Unshuffle(ProtectedInitialDeposit);
        set => ProtectedInitialDeposit = SInt.Shuffle(value);
    }
}
