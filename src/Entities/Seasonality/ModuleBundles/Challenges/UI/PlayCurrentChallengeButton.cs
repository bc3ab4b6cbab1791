using Engine.Signals;
using Entities.Economy;
using Entities.Level;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Global;

namespace Entities.Seasonality.ModuleBundles.Challenges.UI;

/// <summary>Asks for a run of the challenge when the player has the energy for it.</summary>
public sealed class PlayCurrentChallengeButton : ARunButton
{
    public Signal PlayChallengeSignal { get; } = new();

    protected override ICurrencyAmount Cost => GetChallengeEnergyCost();

    public static ICurrencyAmount GetChallengeEnergyCost() => CurrencyGlobalData.Energy.GetCurrencyAmount(GameplayGlobalData.ChallengeEnergyCost);

    public override void Play()
    {
        if (AGame.Service<ICurrencyManager>()?.HasEnoughCurrency(Cost) == true)
            PlayChallengeSignal.Dispatch();
        else
            ExplainMissingEnergy();
    }
}
