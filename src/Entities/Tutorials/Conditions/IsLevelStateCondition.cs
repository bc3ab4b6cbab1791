using Entities.Level;
using Entities.Level.LevelStates;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>A run is in some phase, and has come far enough.</summary>
public sealed class IsLevelStateCondition : ABoolCondition
{
    public LevelStateType _StateType;

    /// <summary>The first wave is 0.</summary>
    public int _MinWaveIndex;

    protected override bool GetValue() =>
        AGame.Service<LevelManager>() is { CurrentLevelInstance: { } run, LevelStates: { } states }
        && states.CurrentStateType == _StateType && run.WaveIndex >= _MinWaveIndex;
}
