using Engine.Text;
using Tesk.Core.Data;
using Tesk.Localization;
using Tesk.StateControls.Toggles;
using Tesk.View;

namespace Tesk.Rewards.Display;

/// <summary>Follows the chance that the definition display on the same object shows.</summary>
public abstract class AProbabilityDisplay : AViewBehaviour
{
    private RandomRewardDefinitionDisplay? _source;

    protected abstract void UpdateDisplay(RandomRewardDefinitionDisplay display);

    protected override void OnShow()
    {
        base.OnShow();
        if ((_source = Find<RandomRewardDefinitionDisplay>()) is null)
            return;

        _source.OnDisplayChanged += Follow;
        UpdateDisplay(_source);
    }

    protected override void OnHide()
    {
        base.OnHide();
        _source?.OnDisplayChanged -= Follow;
    }

    private void Follow(ABaseRewardDefinitionDisplay display) => UpdateDisplay((RandomRewardDefinitionDisplay)display);
}

/// <summary>With a decimal point in every language.</summary>
public sealed class ProbabilityNumericDisplay : AProbabilityDisplay
{
    public required Label ProbabilityText;

    protected override void UpdateDisplay(RandomRewardDefinitionDisplay display) =>
        ProbabilityText.Text = RandomRewardDefinitionDisplay.GetPercentageFormat(display.NormalizedProbability * 100).Replace(',', '.');
}

/// <summary>On when chance has a say in the reward at all.</summary>
public sealed class ProbabilityToggleDisplay : AProbabilityDisplay
{
    public required AToggleableBehaviour ProbabilityToggle;

    protected override void UpdateDisplay(RandomRewardDefinitionDisplay display) => ProbabilityToggle.State = !display.IsRandomTurnedOff;
}

/// <summary>In words: "rare".</summary>
public sealed class ProbabilityVerbalDisplay : AProbabilityDisplay
{
    public required LocalizedLabel LocalizedProbability;
    public required AProbabilityTranslator ProbabilityTranslator;

    protected override void UpdateDisplay(RandomRewardDefinitionDisplay display) =>
        LocalizedProbability.SetTerm(ProbabilityTranslator.GetTermForProbability(display.NormalizedProbability));
}

/// <summary>Has a word for each chance.</summary>
public abstract class AProbabilityTranslator : EnhancedDataAsset
{
    /// <param name="normalizedProbability">0 to 1.</param>
    public abstract LocalizedTextField GetTermForProbability(float normalizedProbability);

    public string GetTranslationForProbability(float normalizedProbability) => GetTermForProbability(normalizedProbability).ToString();
}

/// <summary>Takes the word of the first span that reaches up to the chance.</summary>
public sealed class ProbabilityIntervalTranslator : AProbabilityTranslator
{
    public LocalizedTextField DefaultTerm = new();

    /// <summary>From rare to likely.</summary>
    public List<ProbabilityInterval> ProbabilityIntervals = [new()];

    public override LocalizedTextField GetTermForProbability(float normalizedProbability) =>
        ProbabilityIntervals.Find(interval => interval.ProbabilityCeil >= normalizedProbability)?.LocalizationTerm ?? DefaultTerm;
}

/// <summary>One word, and the highest chance that it still describes.</summary>
public sealed class ProbabilityInterval
{
    public float ProbabilityCeil = 1;
    public LocalizedTextField LocalizationTerm = new();
}
