using Engine.Animation;
using Engine.Objects;
using Tesk.StateControls.Toggles;
using Tesk.Timer;
using Tesk.View;

namespace Tesk.StateControls.Presets;

public sealed class ObjectActivePreset : AStateValuePreset<SceneObject, bool>
{
    protected override void ApplyTo(SceneObject target) => target.SetActive(PresetState);
}

public sealed class BehaviourEnabledPreset : AStateValuePreset<Component, bool>
{
    protected override void ApplyTo(Component target) => target.Enabled = PresetState;
}

public sealed class AnimatorPlayPreset : AStateValuePreset<Animator, string>
{
    protected override void ApplyTo(Animator target) => target.Play(PresetState);
}

public sealed class ToggleableStatePreset : AStateValuePreset<AToggleableBehaviour, bool>
{
    protected override void ApplyTo(AToggleableBehaviour target) => target.State = PresetState;
}

public sealed class ViewBehaviourForceHiddenPreset : AStateValuePreset<ABaseViewBehaviour, bool>
{
    protected override void ApplyTo(ABaseViewBehaviour target) => target.ForceHide = PresetState;
}

/// <summary>Has a timer controller follow another timer.</summary>
public sealed class TimerControllerIDPreset : AStateValuePreset<BaseTimerController, string?>
{
    protected override void ApplyTo(BaseTimerController target) => target.TimerID = PresetState;
}
