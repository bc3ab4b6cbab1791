using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Input;

/// <summary>What the pointer meets at a place of the screen.</summary>
/// <param name="Object">A canvas graphic or the object of a collider.</param>
/// <param name="Point">In the world of the object.</param>
/// <param name="Camera">Null on a canvas that lies over the window.</param>
public readonly record struct PointerHit(SceneObject? Object, Vector3 Point, Camera? Camera, bool IsCanvas);

/// <summary>
/// One gesture from the press to the release. All its events share this record, and handlers may change it: whoever sets
/// another <see cref="DragTarget"/> when a drag begins has the rest of it delivered there.
/// </summary>
public sealed class PointerEvent
{
    /// <summary>A button of the mouse, such as <see cref="Pointers.LEFT"/>, or a finger.</summary>
    public int PointerId { get; init; }

    public bool IsPrimary => PointerId >= Pointers.LEFT;

    /// <summary>Screen pixels from the lower left.</summary>
    public Vector2 Position { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Notches of the wheel.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>The way since the press.</summary>
    public Vector2 Movement => Position - PressPosition;

    public PointerHit Hit { get; set; }

    public PointerHit PressHit { get; set; }

    /// <summary>The object under the pointer and all above it, the nearest first.</summary>
    public List<SceneObject> Hovered { get; set; } = [];

    public SceneObject? PressTarget { get; set; }

    public SceneObject? DragTarget { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>The window took the pointer away: nothing was clicked or dropped.</summary>
    public bool IsCancelled { get; internal set; }

    /// <summary>A click handler that sets it to false lets the click through to what lies behind.</summary>
    public bool IsUsed { get; set; }

    internal SceneObject? ClickTarget { get; set; }
}
