using Tesk.Localization;
using Tesk.Tutorials;

namespace Tesk.Tests.Tutorials;

public sealed class StepSummaryTests
{
    [Theory]
    [InlineData(TutorialStepType.None, "", "", "Empty step")]
    [InlineData(TutorialStepType.None, "Hello", "", "Hello")]
    [InlineData(TutorialStepType.WaitForSeconds, "", "", "Wait for 0.30s")]
    [InlineData(TutorialStepType.WaitUntil, "", "", "Wait until NULL")]
    [InlineData(TutorialStepType.Drag, "", "Like this", "\"Like this\" (Drag from Card to NULL)")]
    [InlineData(TutorialStepType.ClickButton, "Shop", "Open it", "Shop \"Open it\" (Click on Button)")]
    public void The_log_says_what_a_step_is_about(TutorialStepType type, string name, string text, string expected)
    {
        using var game = new TeskGame();
        var step = new Step
        {
            _StepName = name, _StepType = type, _BubbleTextLocalized = new LocalizedTextField("Tutorials", text) { _FallbackValue = text },
            _ClickTarget = new TutorialObjectReference { _ObjectName = "Button" }, _DragFrom = new TutorialObjectReference { _ObjectName = "Card" },
        };
        Assert.Equal(expected, step.GetStepSummary());
    }

    private sealed class Step : ATutorialStep;
}
