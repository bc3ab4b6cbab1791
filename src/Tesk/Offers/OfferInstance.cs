using Newtonsoft.Json;
using Tesk.CurrencySystem;
using Tesk.Rewards;
using Tesk.Serialization;

namespace Tesk.Offers;

/// <summary>What a pack gives, as it was drawn.</summary>
public interface IOfferInstance : IRewardInstanceHolder
{
    string OfferID { get; }
}

/// <summary>A drawn pack and what has to be paid for it in a currency of the game.</summary>
public interface IVirtualCurrencyOfferInstance : IOfferInstance
{
    ICurrencyAmount GetPrice();
}

/// <summary>A drawn pack that can be saved; it counts as claimed when its reward does.</summary>
[JsonObject(MemberSerialization.OptIn)]
[JsonTypeName("OfferInstance")]
public class OfferInstance(string offerID, IRewardInstance? reward) : IOfferInstance
{
    [JsonProperty("ID")]
    public string OfferID { get; private set; } = offerID;

    [JsonProperty("rewInst")]
    public IRewardInstance? RewardInstance { get; private set; } = reward;

    public bool IsClaimed
    {
        get => RewardInstance?.IsClaimed ?? false;
        set => RewardInstance?.IsClaimed = value;
    }

    public IRewardInstance GetCopy()
    {
        var copy = (OfferInstance)MemberwiseClone();
        copy.RewardInstance = RewardInstance?.GetCopy();
        return copy;
    }

    public void PopulateAnalyticsRewardData(List<AnalyticsRewardData> data) => RewardInstance?.PopulateAnalyticsRewardData(data);
}

/// <summary>A drawn pack that carries its price in a currency of the game.</summary>
public sealed class VirtualCurrencyOfferInstance(string offerID, IRewardInstance? reward, CurrencyAmountInt? price)
    : OfferInstance(offerID, reward), IVirtualCurrencyOfferInstance
{
    [JsonProperty("Price")]
    public CurrencyAmountInt Price { get; private set; } = price ?? new CurrencyAmountInt();

    public ICurrencyAmount GetPrice() => Price;
}
