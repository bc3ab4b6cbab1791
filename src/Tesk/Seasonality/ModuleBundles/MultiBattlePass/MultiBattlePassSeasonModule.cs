using Engine.Signals;
using Newtonsoft.Json;
using Tesk.Seasonality.ModuleBundles.BattlePass;
using Tesk.Seasonality.Modules;
using Tesk.Seasonality.SaveData;
using Tesk.Serialization;

namespace Tesk.Seasonality.ModuleBundles.MultiBattlePass;

/// <summary>Several passes in one season, of which the player chooses the one that collects.</summary>
[JsonTypeName("MultiBattlePassSeasonModule")]
public sealed class MultiBattlePassSeasonModule : UniqueSeasonModule
{
    [JsonProperty("battlePassModules")]
    public List<SeasonModuleID?> _BattlePassModules = [];

    /// <summary>Behind the passes, whose point sources it switches.</summary>
    public override int InitPriority => 1000;

    public IReadOnlyList<SeasonModuleID?> BattlePassModules => _BattlePassModules;

    public MultiBattlePassSeasonModuleSaveData SaveData => GetOrCreateSaveData<MultiBattlePassSeasonModuleSaveData>()!;

    public Signal<SeasonModuleID?> SignalOnActivePassChanged { get; } = new();

    public Signal<SeasonModuleID?> SignalOnDisplayedPassChanged { get; } = new();

    public bool HasUnclaimedRewards => GetBattlePassModules().Any(static pass => pass.HasUnclaimedRewards);

    public override void Initialize()
    {
        base.Initialize();
        SetActiveBattlePassModule(SaveData.CurrentActiveBattlePassModule ?? _BattlePassModules.FirstOrDefault());
    }

    /// <summary>Those that the season has.</summary>
    public IEnumerable<BattlePassSeasonModule> GetBattlePassModules()
    {
        foreach (var id in _BattlePassModules)
        {
            if (TryGetModule<BattlePassSeasonModule>(id, out var pass))
                yield return pass;
        }
    }

    public SeasonModuleID? GetActiveBattlePassModule() => SaveData.CurrentActiveBattlePassModule;

    /// <summary>From now on points go there.</summary>
    public void SetActiveBattlePassModule(SeasonModuleID? id)
    {
        SaveData.CurrentActiveBattlePassModule = id;
        foreach (var pass in GetBattlePassModules())
            pass.PointListenersActive = pass.SeasonModuleID == id;

        SignalOnActivePassChanged.Dispatch(id);
    }

    /// <summary>For views: the player looks at another pass.</summary>
    public void SetDisplayedBattlePassModule(SeasonModuleID? id) => SignalOnDisplayedPassChanged.Dispatch(id);
}

/// <summary>Remembers which of the season's passes collects the points.</summary>
[JsonTypeName("MultiBattlePassSeasonModuleSaveData")]
[FormerJsonTypeName("Entities.Seasonality.Modules.BattlePass.MultiBattlePassSeasonModuleSaveData")]
public sealed class MultiBattlePassSeasonModuleSaveData : ASeasonModuleSaveData
{
    [JsonProperty("ProgressPoints")]
    private SeasonModuleID? _currentActiveBattlePassModule;

    public SeasonModuleID? CurrentActiveBattlePassModule
    {
        get => _currentActiveBattlePassModule;
        set => Set(ref _currentActiveBattlePassModule, value);
    }
}
