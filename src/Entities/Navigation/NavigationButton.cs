using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;
using Engine.Ui;
using Entities.View;

namespace Entities.Navigation;

/// <summary>A tab of the bar, and the screen that it opens.</summary>
public sealed class NavigationButton : Component
{
    /// <summary>Null while the game has no such screen; the tab then stays locked.</summary>
    public NavigationScreenDefinition? _ScreenDefinition;
    public required TabButton _Button;
    public required Image _LockedToggle;

    public NavigationScreenDefinition? ScreenDefinition => _ScreenDefinition;

    public Signal<NavigationButton> ButtonClicked { get; } = new();

    public bool Selected { get; set; }

    public bool IsLocked => _ScreenDefinition is not { UnlockState: true };

    public void SetHighlighted(bool state, bool immediate)
    {
        if (Selected == state && !immediate)
            return;

        Selected = state;
        _Button.IsOpen = state;
    }

    protected override void OnCreate()
    {
        _Button.Clicked.AddListener(OnClicked);
        _ScreenDefinition?.UnlockStateChanged.AddListener(ShowUnlocked);
        ShowUnlocked(!IsLocked);
    }

    protected override void OnDispose()
    {
        _ScreenDefinition?.UnlockStateChanged.RemoveListener(ShowUnlocked);
        _Button.Clicked.RemoveListener(OnClicked);
    }

    private void ShowUnlocked(bool isUnlocked)
    {
        _LockedToggle.Enabled = !isUnlocked;
        _Button._Icon.Color = isUnlocked ? Color.White : Color.White.WithAlpha(.45f);
    }

    private void OnClicked() => ButtonClicked.Dispatch(this);
}
