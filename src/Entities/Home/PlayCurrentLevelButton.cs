using Engine.Objects;
using Entities.Economy;
using Entities.Level;
using Entities.Level.LevelContext;
using Entities.View;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Global;
using Tesk.CustomUI.InfoBubbles;
using Tesk.Saving;
using Tesk.View;

namespace Entities.Home;

/// <summary>Starts the present stage for its energy.</summary>
public sealed class PlayCurrentLevelButton : AViewBehaviour
{
    public GameButton _PlayButton = null!;
    public PriceTag _EnergyCostDisplay = null!;
    public InfoBubbleDefinition _NotEnoughEnergyInfoBubble = null!;

    private WorldManager? _worldManager;
    private AInfoBubbleController? _notEnoughEnergyBubble;

    public static ICurrencyAmount GetEnergyCost(MissionData mission) => CurrencyGlobalData.Energy.GetCurrencyAmount(mission.StageInstance.Definition.EnergyCost);

    protected override void OnShow()
    {
        _PlayButton.Clicked.AddListener(Play);
        _worldManager = AGame.Service<WorldManager>();
        _worldManager?.CurrentStageChangedSignal.AddListener(UpdatePlayCost);
        UpdatePlayCost();
    }

    protected override void OnHide()
    {
        _PlayButton.Clicked.RemoveListener(Play);
        _worldManager.OrNull()?.CurrentStageChangedSignal.RemoveListener(UpdatePlayCost);
    }

    private void UpdatePlayCost()
    {
        if (_worldManager?.GetCurrentStage() is not { } mission)
            return;

        var cost = GetEnergyCost(mission);
        _EnergyCostDisplay.Amount.Text = cost.GetFormattedValue();
        _EnergyCostDisplay.Object.SetActive(!cost.IsFree);
        _PlayButton.Label.Show(mission.StageInstance.BestHealth > 0 ? "Home/PlayAgain" : "Home/Play");
        _PlayButton.Label.Rectangle.Fill(16, 0, cost.IsFree ? 16 : 124, 0);
    }

    public void Play()
    {
        // A second press while the level opens must not be paid for.
        if (AGame.Service<LevelManager>() is not { CanStartLevel: true } levels || _worldManager is null)
            return;

        var mission = _worldManager.GetCurrentStage();
        var cost = GetEnergyCost(mission);
        if (AGame.Service<ICurrencyManager>()?.TrySpendCurrency(cost, DirtyFlag.OnEndOfFrame) == true)
        {
            levels.StartLevel(new WorldLevelContext(mission.StageInstance));
            return;
        }

        AGame.Service<GlobalCurrencyPanel>()?.IndicateNotEnoughCurrency(CurrencyGlobalData.Energy);
        if (_notEnoughEnergyBubble is not { IsVisible: true })
            _notEnoughEnergyBubble = AGame.Service<InfoBubbleManager>()?.ShowBubble(_NotEnoughEnergyInfoBubble, _EnergyCostDisplay.Transform);
    }
}
