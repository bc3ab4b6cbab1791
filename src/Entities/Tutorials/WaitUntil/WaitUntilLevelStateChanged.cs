using Engine.Objects;
using Entities.Level;
using Entities.Level.LevelStates;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials.WaitUntil;

namespace Entities.Tutorials.WaitUntil;

/// <summary>The run comes to a phase.</summary>
public sealed class WaitUntilLevelStateChanged : ATutorialWaitUntil
{
    public LevelStateType _StateType;

    private Action? _callback;
    private LevelStateController? _states;

    public override void RegisterCallback(Action callback)
    {
        _callback = callback;
        _states = AGame.Service<LevelManager>()?.LevelStates;
        if (_states is null)
            callback();
        else
            _states.OnCurrentStateChangedSignal.AddListener(OnStateChanged);
    }

    public override void Cancel()
    {
        _callback = null;
        _states.OrNull()?.OnCurrentStateChangedSignal.RemoveListener(OnStateChanged);
    }

    private void OnStateChanged(ALevelState? state)
    {
        if (state?.StateType == _StateType)
            _callback?.Invoke();
    }
}
