using Engine.Objects;

namespace Tesk.StateControls;

/// <summary>Shows one of several named states. Views usually name them by the members of an enumeration.</summary>
public abstract class AMultiStateBehaviour : Component
{
    public string? _CurrentState;

    /// <summary>The state that was asked for last, also when there is none of that name.</summary>
    public string? CurrentState
    {
        get => _CurrentState;
        set => ApplyState(value);
    }

    /// <returns>Whether there is such a state.</returns>
    public virtual bool ApplyState(string? stateID)
    {
        _CurrentState = stateID;
        return true;
    }

    public virtual bool ApplyState(Enum state) => ApplyState(state.ToString());

    public abstract IEnumerable<string?> GetAvailableStates();

    protected override void OnCreate()
    {
        if (_CurrentState is not null)
            ApplyState(_CurrentState);
    }
}

/// <summary>Each state applies its presets. It undoes nothing, so the states of one view name the same properties.</summary>
public sealed class MultiStatePresetBehaviour : AMultiStateBehaviour
{
    public List<StatePreset> _StatePresets = [];

    public override bool ApplyState(string? stateID)
    {
        base.ApplyState(stateID);
        if (_StatePresets.Find(preset => preset.StateID == stateID) is { } state)
        {
            state.Apply();
            return true;
        }

        Debug.LogError($"[MultiStateBehaviour] No state with ID '{stateID}' at object '{Object.Path}'", this);
        return false;
    }

    public override IEnumerable<string?> GetAvailableStates() => _StatePresets.Select(preset => preset.StateID);
}

/// <summary>The objects of one state.</summary>
public sealed class ActivationItem
{
    public string? _StateID;
    public List<SceneObject?> _Targets = [];

    public ActivationItem()
    {
    }

    public ActivationItem(string stateID, params List<SceneObject?>? targets)
    {
        _StateID = stateID;
        _Targets = targets ?? [];
    }

    public string? StateID => _StateID;

    public IReadOnlyList<SceneObject?> Targets => _Targets;

    public void SetActive(bool active)
    {
        foreach (var target in _Targets)
            target.OrNull()?.SetActive(active);
    }
}

/// <summary>Each state switches its objects on and those of all others off.</summary>
public class MultiStateActivationBehaviour : AMultiStateBehaviour
{
    public List<ActivationItem> _StatePresets = [];

    public override bool ApplyState(string? stateID)
    {
        base.ApplyState(stateID);
        if (_StatePresets.Find(item => item.StateID == stateID) is not { } state)
        {
            Debug.LogError($"[MultiStateBehaviour] No state with ID '{stateID}' at {Object.Name}", this);
            return false;
        }

        foreach (var item in _StatePresets)
            item.SetActive(false);

        state.SetActive(true);
        return true;
    }

    public override IEnumerable<string?> GetAvailableStates() => _StatePresets.Select(item => item.StateID);
}
