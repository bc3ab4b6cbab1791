using Engine.Animation;
using Engine.Objects;

namespace Tesk.StateControls.Toggles;

public sealed class ToggleActiveObjects : AToggleableBehaviour
{
    public List<SceneObject?> _OnTargets = [];
    public List<SceneObject?> _OffTargets = [];

    protected override void UpdateState(bool immediate)
    {
        // What is in both lists ends active.
        SetActive(_state ? _OffTargets : _OnTargets, false);
        SetActive(_state ? _OnTargets : _OffTargets, true);
    }

    private static void SetActive(List<SceneObject?> targets, bool active)
    {
        foreach (var target in targets)
            target.OrNull()?.SetActive(active);
    }
}

public sealed class ToggleOnOffObject : AToggleableBehaviour
{
    public SceneObject? OnObject;
    public SceneObject? OffObject;

    protected override void UpdateState(bool immediate)
    {
        OnObject.OrNull()?.SetActive(_state);
        OffObject.OrNull()?.SetActive(!_state);
    }
}

public sealed class ToggleBehaviour : AToggleableBehaviour
{
    public Component? TargetBehaviour;

    protected override void UpdateState(bool immediate)
    {
        if (TargetBehaviour.Exists())
            TargetBehaviour.Enabled = _state;
    }
}

public sealed class ToggleAnimator : AToggleableBehaviour
{
    public Animator? TargetAnimator;
    public bool RestartAnimWhenTurnedOn;
    public string StateName = "";

    public override void SetState(bool state, bool immediate)
    {
        bool isTurnedOn = state && !_state;
        base.SetState(state, immediate);
        if (isTurnedOn && RestartAnimWhenTurnedOn)
            TargetAnimator.OrNull()?.Play(StateName);
    }

    protected override void UpdateState(bool immediate)
    {
        if (TargetAnimator.Exists())
            TargetAnimator.Enabled = _state;
    }
}
