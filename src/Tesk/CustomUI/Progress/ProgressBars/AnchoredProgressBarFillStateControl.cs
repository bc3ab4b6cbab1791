using Tesk.StateControls;

namespace Tesk.CustomUI.Progress.ProgressBars;

/// <summary>Has a named state show a bar empty, half or full.</summary>
public sealed class AnchoredProgressBarFillStateControl : AStateValuePreset<AnchoredProgressBarFill, float>
{
    protected override void ApplyTo(AnchoredProgressBarFill target) => target.FillAmount = PresetState;
}
