using Engine.Objects;

namespace Tesk.StateControls.Toggles;

/// <summary>Is on or off, as others decide.</summary>
public interface IToggleable
{
    bool State { get; set; }
}

/// <summary>Shows one of two states. It shows nothing by itself until somebody sets the state for the first time.</summary>
public abstract class AToggleableBehaviour : Component, IToggleable
{
    public bool _state;

    public virtual bool State
    {
        get => _state;
        set => SetState(value, immediate: false);
    }

    /// <param name="immediate">Skips the animation where there is one.</param>
    public virtual void SetState(bool state, bool immediate)
    {
        _state = state;
        UpdateState(immediate);
    }

    protected abstract void UpdateState(bool immediate);
}
