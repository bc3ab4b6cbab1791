using System.Diagnostics.CodeAnalysis;
using Engine.Device;
using Newtonsoft.Json;
using Tesk.DataStructures.Variables.PersistentVariables;
using Tesk.Saving;
using Tesk.Utils;

namespace Tesk.UniversalOffers.Utils;

/// <summary>
/// Keeps what the player was shown when he went to pay: he gets exactly that, also when the payment takes days.
/// </summary>
public interface IOfferInstanceCache
{
    bool TryGetInstance(string offerID, [NotNullWhen(true)] out IBaseOfferInstance? instance);

    /// <summary>False as well when the kept one is of another class.</summary>
    bool TryGetInstance<TInstance>(string offerID, [NotNullWhen(true)] out TInstance? instance) where TInstance : class;

    void SetInstance(string offerID, IBaseOfferInstance instance);

    void ClearInstance(string offerID);
}

/// <summary>The offers that the player went to pay for, as they were then, by their ids.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class OfferInstanceCacheData
{
    [JsonProperty("data")]
    public SerializableDictionary<string, IBaseOfferInstance> _Data = [];

    /// <summary>What is assigned is copied.</summary>
    public IDictionary<string, IBaseOfferInstance> Data
    {
        get => _Data;
        set => _Data = new SerializableDictionary<string, IBaseOfferInstance>(value);
    }
}

/// <summary>Every change is on disk at once, because the payment may outlast this run of the game.</summary>
public sealed class OfferInstanceCachePreferencesVariable : APreferencesVariable<OfferInstanceCacheData>, IOfferInstanceCache
{
    public bool TryGetInstance(string offerID, [NotNullWhen(true)] out IBaseOfferInstance? instance) =>
        GetValue()._Data.TryGetValue(offerID, out instance);

    public bool TryGetInstance<TInstance>(string offerID, [NotNullWhen(true)] out TInstance? instance) where TInstance : class
    {
        instance = TryGetInstance(offerID, out var kept) ? kept as TInstance : null;
        return instance is not null;
    }

    public void SetInstance(string offerID, IBaseOfferInstance instance)
    {
        GetValue()._Data[offerID] = instance;
        SaveValue();
    }

    public void ClearInstance(string offerID)
    {
        if (GetValue()._Data.Remove(offerID))
            SaveValue();
    }

    protected override OfferInstanceCacheData Copy(OfferInstanceCacheData? value) => new() { Data = value?.Data ?? new Dictionary<string, IBaseOfferInstance>() };

    protected override void Write(string key, OfferInstanceCacheData value) =>
        Preferences.SetText(key, JsonDataStorageUtils.Serialize(value, typeof(OfferInstanceCacheData)));

    protected override OfferInstanceCacheData Read(string key) =>
        JsonDataStorageUtils.TryDeserialize<OfferInstanceCacheData>(Preferences.GetText(key), out var data) ? data : new OfferInstanceCacheData();
}
