namespace Engine.Input;

// A component takes part in a gesture by implementing these. An event goes to the object that was hit or to the nearest
// one above it that has a handler of the kind; all such handlers of that object are called.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent gesture);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent gesture);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent gesture);
}

/// <summary>Called for the object that was pressed, wherever the pointer is by then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent gesture);
}

/// <summary>Pressed and released over the same object without a drag between.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent gesture);
}

/// <summary>Pressed on something that can be dragged.</summary>
public interface IBeforeDrag
{
    void OnBeforeDrag(PointerEvent gesture);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent gesture);
}

/// <summary>Makes an object draggable. The first call follows the beginning of the drag at once.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent gesture);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent gesture);
}

/// <summary>Something that was dragged is released over the object; called before the end of the drag.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent gesture);
}

public interface IScroll
{
    void OnScroll(PointerEvent gesture);
}

/// <summary>The object is no longer the selected one.</summary>
public interface IDeselect
{
    /// <param name="cause">The press elsewhere; null when something else was selected by code.</param>
    void OnDeselect(PointerEvent? cause);
}
