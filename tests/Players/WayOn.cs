using Engine.Input;
using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Level;
using Entities.Level.LevelStates;
using Entities.Level.Windows;
using Entities.Navigation;
using Entities.Tutorials;
using Entities.View;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;
using Tesk.View.Windows.Util;

namespace Players;

/// <summary>Checks that from any state, a few presses of visible buttons lead to a new run.</summary>
public sealed class WayOn
{
    private const int MAX_PRESSES = 20;
    private const int STEP_FRAMES = 30;

    /// <summary>How long something may keep the player from pressing anything, such as an advert or the end of a battle.</summary>
    private const int MAX_WAITS = 40;

    /// <summary>How long players wait for the right button before they try others.</summary>
    private const int PATIENCE = 8;

    /// <summary>After this many other presses, a button may help that hasn't before.</summary>
    private const int MEMORY = 4;

    /// <summary>Buttons from this rank on lead elsewhere.</summary>
    private const int OTHER = 3;

    private readonly SurprisedPlayer _player;
    private readonly List<string> _presses = [];
    private int _waits;

    private WayOn(SurprisedPlayer player) => _player = player;

    /// <returns>The obstacle, or null if towers can be placed.</returns>
    public static string? FindObstacle(SurprisedPlayer player) => new WayOn(player).Walk();

    private string? Walk()
    {
        _player.WaitFor(static () => AGame.Service<LevelManager>() is not null);
        var lastRun = _player.Game.Levels.CurrentLevelInstance;
        while (AGame.Service<LevelManager>()?.CurrentLevelInstance is not { } run || run == lastRun)
        {
            if (_presses.Count == MAX_PRESSES || _waits == MAX_WAITS)
                return $"no new run after {_presses.Count} presses: {string.Join(", ", _presses)}";

            _waits = TryPressNext() ? 0 : _waits + 1;
            _player.Wait(STEP_FRAMES);
        }

        while (!_player.WaitFor(() => _player.Game.Phase == LevelStateType.Build))
        {
            // The run waits for a payment whose window opened just after the player had pressed "Play".
            if (_presses.Count == MAX_PRESSES || AGame.Service<WindowManager>() is not { HasWindows: true })
                return $"the new run doesn't open after {string.Join(", ", _presses)}";

            _waits = PATIENCE;
            TryPressNext();
        }

        return null;
    }

    private bool TryPressNext()
    {
        if (AGame.Service<TutorialHandGuideController>() is { CurrentOrigin: { } origin, CurrentTarget: { } target } && TryFollowHand(origin, target))
        {
            _presses.Add($"the hand at {origin.Name}");
            return true;
        }

        if (_player.IsInMenus)
            SurprisedPlayer.RefillEnergy();

        var next = VisibleButtons.FindAll().MinBy(GetOrder);
        if (next is null || (GetRank(next) >= OTHER && _waits < PATIENCE))
            return false;

        _presses.Add(next.Object.Path);
        _player.Finger.Click(next);
        return true;
    }

    /// <returns>False if a window covers what the hand points at.</returns>
    private bool TryFollowHand(SceneObject origin, SceneObject target)
    {
        if (!origin.Exists() || !target.Exists())
            return false;

        if (origin == target)
            return _player.TryPress(origin);

        var position = ScriptedPointer.GetPosition(origin);
        if (HitTest.Find(position).Object is not { } hit || (hit != origin && !hit.IsDescendantOf(origin)))
            return false;

        _player.Finger.Drag(position, ScriptedPointer.GetPosition(target));
        return true;
    }

    /// <summary>Players try something else before they press what hasn't helped again.</summary>
    private int GetOrder(Button button) =>
        GetRank(button) is > 0 and var rank ? rank + OTHER * _presses.TakeLast(MEMORY).Count(press => press == button.Object.Path) : 0;

    /// <summary>0 for buttons that lead to a new run according to their text.</summary>
    private static int GetRank(Button button)
    {
        if (button.Object.Find<BackToMenuButton>() is not null || button.Object.FindInParents<PlayCurrentLevelButton>()?._PlayButton == button)
            return 0;

        if (button.Object.FindInParents<ConfirmationWindow>() is not null)
            return button.Object.Name == "Common/Yes" ? 0 : 1;

        if (button.Object.FindInParents<NavigationButton>() is { } tab)
            return tab is { ScreenDefinition.ID: "Home", Selected: false } ? 1 : OTHER + 1;

        if (button.Object.Name == "pause" || button.Object.Find<CloseWindowButton>() is not null)
            return 1;

        return button is GameButton { Color: ButtonColor.Green } ? 2 : OTHER;
    }
}
