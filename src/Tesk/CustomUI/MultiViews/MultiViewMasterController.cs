using Engine.Signals;
using Tesk.View;

namespace Tesk.CustomUI.MultiViews;

/// <summary>Holds the state of a panel. The parts of the panel listen and show what belongs to it.</summary>
public sealed class MultiViewMasterController : AViewBehaviour
{
    /// <summary>Goes through all states at the start, so that every part has been in each of its places.</summary>
    public bool _IterateAllStatesOnInit;
    public MultiViewStateID? _DefaultState;
    public MultiViewDefinition? _Definition;

    private MultiViewStateID? _currentState;
    private MultiViewStateID? _prevState;

    public MultiViewDefinition? Definition => _Definition;

    /// <summary>For the parts: the new state, and whether they skip their animation.</summary>
    public Signal<MultiViewStateID?, bool> SetViewStateSignal { get; } = new();

    public Signal<MultiViewStateID?> ViewStateChangedSignal { get; } = new();

    public MultiViewStateID? CurrentState
    {
        get => _currentState;
        set => SetState(value, immediately: false);
    }

    /// <summary>The parts are told even when the state is the same.</summary>
    public void SetState(MultiViewStateID? state, bool immediately)
    {
        if (state != _currentState)
            (_prevState, _currentState) = (_currentState, state);

        SetViewStateSignal.Dispatch(state, immediately);
        ViewStateChangedSignal.Dispatch(state);
    }

    public void SetPreviousState(bool immediately) => SetState(_prevState, immediately);

    protected override void OnStart()
    {
        if (_IterateAllStatesOnInit && _Definition is not null)
        {
            foreach (var state in _Definition.Collection)
                SetState(state, immediately: true);
        }

        SetState(_DefaultState, immediately: true);
    }
}
