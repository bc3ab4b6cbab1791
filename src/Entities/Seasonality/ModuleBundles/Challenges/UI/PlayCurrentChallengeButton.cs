using Engine.Signals;
using Entities.Economy;
using Entities.Level;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Global;
using Tesk.CustomUI.InfoBubbles;
using Tesk.View;

namespace Entities.Seasonality.ModuleBundles.Challenges.UI;

/// <summary>Asks for a run when the player has the energy for it, and explains itself otherwise.</summary>
public sealed class PlayCurrentChallengeButton : AViewBehaviour
{
    public required GameButton _PlayButton;
    public required InfoBubbleDefinition _NotEnoughEnergyInfoBubble;
    public required PriceTag _EnergyCostDisplay;

    private AInfoBubbleController? _notEnoughEnergyBubble;

    public Signal PlayChallengeSignal { get; } = new();

    private static bool CanPay => AGame.Service<ICurrencyManager>()?.HasEnoughCurrency(GetChallengeEnergyCost()) == true;

    public static ICurrencyAmount GetChallengeEnergyCost() => CurrencyGlobalData.Energy.GetCurrencyAmount(GameplayGlobalData.ChallengeEnergyCost);

    public void UpdatePlayCost()
    {
        var cost = GetChallengeEnergyCost();
        _EnergyCostDisplay.Object.SetActive(!cost.IsFree);
        _EnergyCostDisplay.Show("energy", cost.GetFormattedValue(), CanPay);
    }

    protected override void OnShow()
    {
        base.OnShow();
        _PlayButton.Clicked.AddListener(Play);
        UpdatePlayCost();
    }

    protected override void OnHide()
    {
        _PlayButton.Clicked.RemoveListener(Play);
        base.OnHide();
    }

    private void Play()
    {
        if (CanPay)
        {
            PlayChallengeSignal.Dispatch();
            return;
        }

        UpdatePlayCost();
        AGame.Service<GlobalCurrencyPanel>()?.IndicateNotEnoughCurrency(CurrencyGlobalData.Energy);
        if (_notEnoughEnergyBubble is not { IsVisible: true })
            _notEnoughEnergyBubble = AGame.Service<InfoBubbleManager>()?.ShowBubble(_NotEnoughEnergyInfoBubble, _PlayButton.Transform);
    }
}
