using Engine.Signals;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Pockets;
using Tesk.Loader;
using Tesk.Rewards;
using Tesk.Saving;

namespace Entities.Profile;

/// <summary>Turns experience into levels.</summary>
public sealed class LocalProfileManager : ALoadableServiceManager<ILevelableProfileManager>, ILevelableProfileManager
{
    public LocalProfileVariable _ProfileVariable = null!;
    public ProfileLvlUpCost _LevelablePricingDefinition = null!;
    public CurrencyDefinitionInt _ExperienceCurrency = null!;
    public ProfileLvlUpRewardsConfig _LvlUpRewardsConfig = null!;

    private LocalProfileSO _profile = null!;
    private ACurrencyPocket? _experience;
    private bool _isLevelingUp;

    public ABaseCurrencyDefinition ExperienceCurrency => _ExperienceCurrency;

    public int Level => _profile.ProfileLevel;

    /// <summary>As the player has seen it come in.</summary>
    public int CurrentExperience => _experience?.DisplayCurrencyAmount.GetValue<int>() ?? 0;

    public int NextLevelRequiredExperience => GetRequiredExperience(Level + 1);

    public Signal OnExperienceChanged { get; } = new();

    public Signal<int> OnLevelChanged { get; } = new();

    public Signal RewardClaimed { get; } = new();

    public int MaxLvlUpClaimedLevel => _profile.MaxClaimedLvlUpReward;

    public int GetRequiredExperience(int level) => _LevelablePricingDefinition.GetPrice(level);

    public bool IsLvlUpRewardClaimed(int level) => level <= MaxLvlUpClaimedLevel;

    public bool IsLvlUpRewardClaimable(int level) => level <= Level && level == MaxLvlUpClaimedLevel + 1;

    public void SetLvlUpClaimed(int level)
    {
        _profile.MaxClaimedLvlUpReward = level;
        RewardClaimed.Dispatch();
    }

    public IRewardInstance GetRewardForLevelUp(int level) => _LvlUpRewardsConfig.GenerateRewards(level);

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(ICurrencyManager));
    }

    protected override Task LoadRoutine(Action<float> progressCallback)
    {
        _profile = _ProfileVariable.GetValue();
        _experience = AGame.Service<ICurrencyManager>()?.GetCurrencyPocket(_ExperienceCurrency);
        _experience?.SignalOnCurrencyDisplayValueChange.AddListener(OnExperienceShown);

        // The last game may have ended before its medals had arrived.
        RaiseLevel();
        return Task.CompletedTask;
    }

    protected override void OnDispose()
    {
        _experience?.SignalOnCurrencyDisplayValueChange.RemoveListener(OnExperienceShown);
        base.OnDispose();
    }

    private void OnExperienceShown(ACurrencyPocket pocket, ICurrencyAmount change)
    {
        // Paying for a level changes the experience too.
        if (!_isLevelingUp)
            RaiseLevel();
    }

    private void RaiseLevel()
    {
        _isLevelingUp = true;
        int before = Level;
        try
        {
            while (AGame.Service<ICurrencyManager>()?.TrySpendCurrency(new CurrencyAmountInt(_ExperienceCurrency, NextLevelRequiredExperience), DirtyFlag.OnEndOfFrame) == true)
                _profile.ProfileLevel++;
        }
        finally
        {
            _isLevelingUp = false;
        }

        OnExperienceChanged.Dispatch();
        if (Level == before)
            return;

        OnLevelChanged.Dispatch(Level);
        AGame.GlobalEventAggregator?.Trigger(new EventPlayerProfileLeveledUp(Level));
    }
}
