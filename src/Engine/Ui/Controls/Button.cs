using Engine.Input;
using Engine.Signals;

namespace Engine.Ui.Controls;

/// <summary>Something to tap.</summary>
public class Button : ASelectable, IPointerClick
{
    /// <summary>The press that found the button locked: it was meant for what stood there before.</summary>
    private PointerEvent? _lockedPress;

    /// <summary>Raised for each click that the button may take.</summary>
    public Signal Clicked { get; } = new();

    /// <summary>Does what a tap would do: nothing while the button is locked.</summary>
    public void Click()
    {
        if (CanInteract)
            Clicked.Dispatch();
    }

    public override void OnPointerDown(PointerEvent gesture)
    {
        _lockedPress = Interactable ? null : gesture;
        base.OnPointerDown(gesture);
    }

    public virtual void OnPointerClick(PointerEvent gesture)
    {
        if (gesture.IsPrimary && gesture != _lockedPress)
            Click();
    }
}
