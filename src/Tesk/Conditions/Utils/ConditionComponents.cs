using Engine.Objects;
using Tesk.StateControls.Toggles;
using Tesk.Unlockables.Requirements;
using Tesk.View;

namespace Tesk.Conditions.Utils;

/// <summary>Switches its object off, whenever it is switched on, unless its condition holds.</summary>
public sealed class ConditionalDisabler : Component
{
    public ICondition? EnabledIfTrue;

    protected override void OnActivate() => Object.SetActive(EnabledIfTrue?.Evaluate() == true);
}

/// <summary>Decides once, when its object is made, whether it is there.</summary>
public sealed class CreationConditionEnabler : Component
{
    public ICondition? _Condition;

    protected override void OnCreate() => Object.SetActive(_Condition.TryEvaluate());
}

/// <summary>Sets a toggle once, when its object is made, to whether its condition holds.</summary>
public sealed class CreationConditionToggle : Component
{
    public ICondition? _Condition;
    public AToggleableBehaviour? _Toggle;

    protected override void OnCreate() => _Toggle?.SetState(_Condition.TryEvaluate(), immediate: false);
}

/// <summary>Looks at its condition each time its view appears.</summary>
public sealed class OnShowConditionEnabler : ParentViewBehaviour
{
    public ICondition? Condition;
    public SceneObject? ObjectToEnable;

    protected override void OnShow()
    {
        base.OnShow();
        if (Condition is not null)
            ObjectToEnable?.SetActive(Condition.Evaluate());
    }
}

/// <summary>Sets a toggle each time its view appears; without a condition it leaves the toggle alone.</summary>
public sealed class OnShowConditionToggle : ParentViewBehaviour
{
    public ICondition? _Condition;
    public AToggleableBehaviour? _Toggle;

    protected override void OnShow()
    {
        base.OnShow();
        if (_Condition is not null)
            _Toggle?.SetState(_Condition.Evaluate(), immediate: false);
    }
}

/// <summary>Follows a requirement while its view is there.</summary>
public sealed class OnShowRequirementToggle : AViewBehaviour
{
    public IRequirement? _Requirement;
    public AToggleableBehaviour? _Toggle;

    protected override void OnShow()
    {
        base.OnShow();
        _Requirement?.RegisterListeners();
        _Requirement?.StateChangedSignal?.AddListener(UpdateState);
        UpdateState();
    }

    protected override void OnHide()
    {
        _Requirement?.UnregisterListeners();
        _Requirement?.StateChangedSignal?.RemoveListener(UpdateState);
        base.OnHide();
    }

    private void UpdateState() => _Toggle?.SetState(_Requirement?.Evaluate() ?? true, immediate: false);
}
