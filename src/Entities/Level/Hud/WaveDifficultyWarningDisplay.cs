using Engine.Objects;
using Engine.Text;
using Entities.Level.Flow;
using Entities.Level.LevelStates;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.View;

namespace Entities.Level.Hud;

/// <summary>Says that the coming wave is a hard one, while the player can still prepare for it.</summary>
public sealed class WaveDifficultyWarningDisplay : AViewBehaviour
{
    public SceneObject _Warning = null!;
    public Label _Text = null!;

    private LevelStateController? _states;

    protected override void OnShow()
    {
        _states = AGame.Service<LevelManager>()?.LevelStates;
        _states?.OnCurrentStateChangedSignal.AddListener(OnStateChanged);
        Refresh();
    }

    protected override void OnHide() => _states.OrNull()?.OnCurrentStateChangedSignal.RemoveListener(OnStateChanged);

    private void OnStateChanged(ALevelState? state)
    {
        if (state?.StateType == LevelStateType.Build)
            Refresh();
        else
            _Warning.SetActive(false);
    }

    private void Refresh()
    {
        if (AGame.Service<LevelManager>()?.CurrentLevelInstance is not { IsFinished: false, IsLastWaveOver: false } run || run.GetCurrentWave() is not { } wave)
            return;

        _Warning.SetActive(wave.WaveType != WaveDifficultyType.Normal || wave.Warning is not null);
        if (wave.Warning is { } warning)
            _Text.Show(warning);
        else
            _Text.Show($"Level/{wave.WaveType}Wave");
    }
}
