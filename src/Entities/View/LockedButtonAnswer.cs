using Engine.Input;
using Engine.Objects;
using Engine.Ui.Controls;

namespace Entities.View;

/// <summary>Tells why the button on its object is locked when the player presses it all the same.</summary>
public sealed class LockedButtonAnswer : Component, IPointerDown, IPointerClick
{
    public required Action _Tell;

    private bool _wasLocked;

    /// <summary>A click can lock the button: what it sold may be too dear the next time.</summary>
    public void OnPointerDown(PointerEvent gesture) => _wasLocked = Object.Find<Button>() is { Interactable: false };

    public void OnPointerClick(PointerEvent gesture)
    {
        if (gesture.IsPrimary && _wasLocked)
            _Tell();
    }
}
