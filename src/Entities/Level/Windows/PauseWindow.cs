using Engine.Assets;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Level.Saving;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;
using Tesk.View.Windows.Confirmation;
using Tesk.View.Windows.Util;

namespace Entities.Level.Windows;

/// <summary>The game stands still while it is open.</summary>
public sealed class PauseWindowController : WindowController
{
    public static readonly Template<PauseWindowController> Template = new("Windows/Pause", static () => Kit.Window("Level/Pause", Fill));

    protected override void OnWindowOpening()
    {
        base.OnWindowOpening();
        AGame.Service<LevelManager>()?.TogglePause(true);
    }

    protected override void OnWindowClosed(bool onPreload)
    {
        base.OnWindowClosed(onPreload);
        if (!onPreload)
            AGame.Service<LevelManager>()?.TogglePause(false);
    }

    private static PauseWindowController Fill(WindowFrame frame)
    {
        Kit.Text(frame.Body, "Level/PauseHint", 17);
        var resume = Kit.Button(frame.Body, "Level/Resume", ButtonColor.Green, ButtonSize.Large);
        resume.Object.Add(new CloseWindowButton());
        var giveUp = Kit.Button(frame.Body, "Level/GiveUp", ButtonColor.Red);
        giveUp.Object.Add(new BackToMenuButton
        {
            _Button = giveUp,
            _DialogWindow = Assets.Load<WindowDefinition>("windows/confirmation"),
            _ConfirmationDialog = Assets.Load<ConfirmationWindowSetup>("questions/give-up"),
        });
        return new PauseWindowController();
    }
}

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
        levelManager.CloseLevel(showOverlay: true, window.CloseWindow, giveUp: true);
    }
}
