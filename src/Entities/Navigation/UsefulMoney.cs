using Engine.Assets;
using Engine.Objects;
using Entities.Economy;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Definitions;
using Tesk.View;

namespace Entities.Navigation;

/// <summary>Hides the balances that the player has no use for yet: energy while stages cost none, gems before the shop opens.</summary>
public sealed class UsefulMoney : AViewBehaviour
{
    private readonly NavigationScreenDefinition _shop = Assets.Load<NavigationScreenDefinition>("screens/shop");
    private GlobalCurrencyDisplay[] _balances = [];
    private WorldManager? _world;

    protected override void OnCreate()
    {
        base.OnCreate();
        _balances = [.. Object.FindAllBelow<GlobalCurrencyDisplay>()];
    }

    protected override void OnShow()
    {
        base.OnShow();
        _world = AGame.Service<WorldManager>();
        _world?.WorldProgressChangedSignal.AddListener(Refresh);

        // The first screen is there before the shop knows whether it is open.
        _shop.UnlockStateChanged.AddListener(OnShopChecked);
        Refresh();
    }

    protected override void OnHide()
    {
        _world.OrNull()?.WorldProgressChangedSignal.RemoveListener(Refresh);
        _shop.UnlockStateChanged.RemoveListener(OnShopChecked);
        base.OnHide();
    }

    private void OnShopChecked(bool isOpen) => Refresh();

    private void Refresh()
    {
        foreach (var balance in _balances)
            balance.Object.SetActive(IsUseful(balance.CurrencyDefinition));
    }

    private bool IsUseful(ABaseCurrencyDefinition currency)
    {
        if (currency == CurrencyGlobalData.Energy)
            return _world?.GetOrCreateStageInstance(_world.HighestStageIndexCompleted + 1).Definition.EnergyCost > 0;

        return currency != CurrencyGlobalData.Gems || _shop.UnlockState;
    }
}
