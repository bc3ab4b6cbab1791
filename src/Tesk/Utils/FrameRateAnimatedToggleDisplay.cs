using Engine.Animation;
using Engine.Objects;
using Engine.Ui.Controls;

namespace Tesk.Utils;

/// <summary>The switch between 60 and 30 frames a second.</summary>
public sealed class FrameRateAnimatedToggleDisplay : Component
{
    public required Animator Animator { get; init; }

    public required Button Button { get; init; }

    /// <summary>The animator's states for 60 frames: on the way there, and when there.</summary>
    public string ToggleAnimation1ID { get; init; } = "To60";

    public string ToggleAnimation1EndID { get; init; } = "At60";

    /// <summary>The same for 30 frames.</summary>
    public string ToggleAnimation2ID { get; init; } = "To30";

    public string ToggleAnimation2EndID { get; init; } = "At30";

    private static bool IsFast => FrameRateSetter.GetTargetFps() == 60;

    protected override void OnActivate()
    {
        Button.Clicked.AddListener(Toggle);
        Animator.Play(IsFast ? ToggleAnimation1EndID : ToggleAnimation2EndID);
    }

    protected override void OnDeactivate() => Button.Clicked.RemoveListener(Toggle);

    private void Toggle()
    {
        FrameRateSetter.SetTargetFps(IsFast ? 30 : 60);
        Animator.Play(IsFast ? ToggleAnimation1ID : ToggleAnimation2ID);
    }
}
