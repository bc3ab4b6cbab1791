using Engine.Frames;
using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Level.Saving;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.View.Windows;
using Tesk.View.Windows.Confirmation;

namespace Entities.Level.Windows;

/// <summary>Gives the run up, if the player means it.</summary>
public sealed class BackToMenuButton : Component
{
    public Button _Button = null!;
    public WindowDefinition _DialogWindow = null!;
    public ConfirmationWindowSetup _ConfirmationDialog = null!;

    protected override void OnCreate() => _Button.Clicked.AddListener(OnClicked);

    protected override void OnDispose() => _Button.Clicked.RemoveListener(OnClicked);

    private void OnClicked() => Ask().Forget(nameof(BackToMenuButton));

    private async Task Ask()
    {
        var window = Object.FindAbove<BaseWindowController>()!;
        if (AGame.Service<WindowManager>()?.OpenWindow(_DialogWindow, window, _ConfirmationDialog) is not { } question)
            return;

        var answer = await question.WaitForClosed();
        if (answer.Result is not true || AGame.Service<LevelManager>() is not { CurrentLevelInstance: { } run } levelManager)
        {
            window.CloseWindow();
            return;
        }

        run.SetWaveResult(RunResultType.Surrender);
        var end = levelManager.EndRun(run);
        levelManager.CloseLevel(showOverlay: true, window.CloseWindow, () => AGame.Service<IGlobalRewardClaimer>()?.PerformVisualClaim(end.Claim, default), giveUp: true);
    }
}
