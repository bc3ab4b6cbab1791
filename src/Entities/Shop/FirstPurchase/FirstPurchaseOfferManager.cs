using Engine.Signals;
using Entities.Economy.Offers;
using Entities.Rewards.Chests;
using Tesk.Core.GlobalManager;
using Tesk.CustomUI.Notifications;
using Tesk.Loader;
using Tesk.Rewards;
using Tesk.Timer;
using Tesk.UniversalOffers;

namespace Entities.Shop.FirstPurchase;

/// <summary>Watches for the purchase, and gives one chest a day afterwards.</summary>
public sealed class FirstPurchaseOfferManager : ALoadableServiceManager<FirstPurchaseOfferManager>
{
    public const string NEXT_REWARD_TIMER_ID = "NextRewardTimer";

    public required GlobalNotificationHolder _FirstPurchaseClaimAvailableNotificationHolder;
    public required FirstPurchaseOfferVariable _FirstPurchaseVariable;
    public required FirstPurchaseRewardsDefinition _FirstPurchaseRewardsDefinition;

    private readonly TimerHandler _timer = new(NEXT_REWARD_TIMER_ID);
    private LocalOfferManager? _localOfferManager;

    public Signal NewDaySignal { get; } = new();

    public Signal OfferPurchasedSignal { get; } = new();

    /// <summary>Whether a chest waits.</summary>
    public bool CanClaim => FirstClaimableDay is not null;

    private FirstPurchaseOfferData Data => _FirstPurchaseVariable.GetValue();

    private int? FirstClaimableDay =>
        Enumerable.Range(0, _FirstPurchaseRewardsDefinition._FirstPurchaseRewards.Length).Where(Data.CanClaim).Select(static day => (int?)day).FirstOrDefault();

    /// <summary>The chest counts as claimed when the player has it.</summary>
    /// <returns>False for a day that is still to come or was claimed before.</returns>
    public bool ClaimDay(int day)
    {
        if (day < 0 || day >= _FirstPurchaseRewardsDefinition._FirstPurchaseRewards.Length || !Data.CanClaim(day))
            return false;

        var chest = new ChestRewardInstance(_FirstPurchaseRewardsDefinition._FirstPurchaseRewards[day]);
        if (AGame.Service<IGlobalRewardClaimer>()?.TryClaim(chest, requireClaimAll: true) != true)
            return false;

        Data.ClaimDay(day);
        UpdateNotification();
        return true;
    }

    public bool ClaimFirstAvailable() => FirstClaimableDay is { } day && ClaimDay(day);

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(ITimerManager));
        dependencies.Add(typeof(OfferManager));
    }

    protected override Task LoadRoutine(Action<float> progressCallback)
    {
        _localOfferManager = LocalOfferManager.Current;
        if (_localOfferManager is null)
            return Task.CompletedTask;

        _localOfferManager.OfferPurchased.AddListener(OnOfferPurchased);
        _timer.Enable();
        WaitForNextDay();
        _timer.SignalOnTimerStateChange.AddListener(OnTimerStateChanged);

        // The game may have ended between the purchase and its record here.
        CheckPurchase();
        MendPurchaseDate();
        UpdateNotification();
        return Task.CompletedTask;
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _timer.Dispose();
        _localOfferManager?.OfferPurchased.RemoveListener(OnOfferPurchased);
    }

    private void OnOfferPurchased(IBaseOffer offer, PurchaseContext context)
    {
        if (!CheckPurchase())
            return;

        OfferPurchasedSignal.Dispatch();
        UpdateNotification();
    }

    /// <summary>What is on record here stays, whatever the counts of purchases have lost: its chests are owed.</summary>
    /// <returns>Whether it is new.</returns>
    private bool CheckPurchase()
    {
        if (Data.IsPurchased || !_localOfferManager!.IsProviderPurchased(_FirstPurchaseRewardsDefinition._FirstPurchaseOffer, includePurchaseReset: false))
            return false;

        Data.SetPurchaseDate(TimerUtils.Today);
        Data.IsPurchased = true;
        return true;
    }

    /// <summary>He bought while his clock was ahead. The chests that are left come from tomorrow on, and not in the year that it showed.</summary>
    private void MendPurchaseDate()
    {
        if (Data.IsPurchased && Data.DaysSincePurchase < 0)
            Data.SetPurchaseDate(TimerUtils.Today.AddDays(-Math.Max(0, Data.ClaimedDays.Count - 1)));
    }

    private void OnTimerStateChanged(TimerState state)
    {
        if (state != TimerState.Expired)
            return;

        NewDaySignal.Dispatch();
        WaitForNextDay();
        UpdateNotification();
    }

    /// <summary>A minute late, so that the new day has surely begun.</summary>
    private void WaitForNextDay() => _timer.StartTimer(TimerUtils.Today.AddDays(1).AddMinutes(1) - TimerUtils.Now);

    private void UpdateNotification() => _FirstPurchaseClaimAvailableNotificationHolder.OwnNotificationEnabled = CanClaim;
}
