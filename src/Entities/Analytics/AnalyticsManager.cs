using System.Globalization;
using Entities.Economy;
using Entities.Global;
using Tesk.Analytics;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Pockets;

namespace Entities.Analytics;

/// <summary>Tells the start of the game and what the player owns.</summary>
public sealed class AnalyticsManager : BaseAnalyticsManager
{
    public const string EVENT_NEW_USER = "new_user";
    public const string EVENT_LOAD_COMPLETED = "load_completed";
    public const string PARAM_LOADING_TIME = "loadingTime";
    public const string USER_PROP_INVENTORY_COINS = "inv_coins";
    public const string USER_PROP_INVENTORY_GEMS = "inv_gems";

    protected override async Task LoadRoutine(Action<float> progressCallback)
    {
        await base.LoadRoutine(progressCallback);
        var wallet = AGame.Need<ICurrencyManager>().GlobalWallet;
        MirrorBalance(wallet, CurrencyGlobalData.SoftCurrency, USER_PROP_INVENTORY_COINS);
        MirrorBalance(wallet, CurrencyGlobalData.Gems, USER_PROP_INVENTORY_GEMS);
        RegisterEventHandler<EventFirstAppOpen>(_ => LogEvent(EVENT_NEW_USER));
        RegisterEventHandler<EventLoadCompleted>(loaded => LogEvent(EVENT_LOAD_COMPLETED).Param(PARAM_LOADING_TIME, loaded.LoadingTime));
    }

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(ICurrencyManager));
    }

    private void MirrorBalance(Wallet wallet, ABaseCurrencyDefinition currency, string property) =>
        RegisterSignalListener(wallet.GetCurrencyPocket(currency)!.SignalOnCurrencyChange, (ACurrencyPocket pocket, ICurrencyAmount _) =>
            SetUserProperty(property, pocket.CurrencyAmount.GetValue<long>().ToString(CultureInfo.InvariantCulture)));
}
