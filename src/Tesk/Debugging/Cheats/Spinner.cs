using Engine.Input;
using Engine.Ui.Controls;

namespace Tesk.Debugging.Cheats;

/// <summary>Steps a value while a finger is drawn sideways over it.</summary>
public sealed class Spinner : ASelectable, IBeginDrag, IDrag
{
    /// <summary>Pixels for each step.</summary>
    public float DragThreshold = 20;

    private float _distance;

    public event Action? OnSpinIncrement;

    public event Action? OnSpinDecrement;

    public void OnBeginDrag(PointerEvent gesture) => _distance = 0;

    public void OnDrag(PointerEvent gesture)
    {
        if (!CanInteract)
            return;

        _distance += gesture.Delta.X;
        if (Math.Abs(_distance) <= DragThreshold)
            return;

        int steps = (int)(Math.Abs(_distance) / DragThreshold);
        var step = _distance > 0 ? OnSpinIncrement : OnSpinDecrement;
        _distance -= Math.Sign(_distance) * steps * DragThreshold;
        for (int i = 0; i < steps; i++)
            step?.Invoke();
    }
}
