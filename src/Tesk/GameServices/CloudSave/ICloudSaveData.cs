using Engine.Signals;
using Newtonsoft.Json.Linq;
using Tesk.Core;
using Tesk.GameServices.Common;

namespace Tesk.GameServices.CloudSave;

/// <summary>What the backend keeps for the player.</summary>
public interface ICloudSaveData : IService
{
    /// <summary>After each save, with whether it worked.</summary>
    Signal<bool> SaveDataSavedSignal { get; }

    /// <returns>The time that the items now carry there.</returns>
    Task<GameServicesResponse<DateTime>> SaveDataToCloud(IReadOnlyDictionary<string, JToken> data);

    Task<GameServicesResponse<Dictionary<string, CloudItem>>> LoadDataFromCloud(IReadOnlySet<string> keys);

    Task<GameServicesResponse<Dictionary<string, CloudItem>>> LoadAllDataFromCloud();

    Task<GameServicesResponse> DeleteDataOnCloud(string key);

    Task<GameServicesResponse<IReadOnlyList<string>>> RetrieveAllKeys();

    void InvalidateData()
    {
    }
}
