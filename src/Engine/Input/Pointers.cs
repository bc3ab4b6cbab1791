using System.Numerics;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Input;

/// <summary>
/// All pointers of the game. The window reports what they do between two frames; the next frame begins with the events
/// that follow from it, in their order, so that a quick tap is never lost.
/// </summary>
public static class Pointers
{
    /// <summary>The mouse with its main button.</summary>
    public const int LEFT = 0;
    public const int RIGHT = -1;
    public const int MIDDLE = -2;
    public const int FIRST_FINGER = 1;

    private static readonly List<Pointer> Known = [new Pointer(LEFT)];
    private static readonly Queue<PointerSample> Samples = [];
    private static GameLoop? _joined;
    private static SceneObject? _selected;

    static Pointers() => GameLoop.Ended += Reset;

    /// <summary>The mouse, or else the finger that touched first.</summary>
    public static Pointer Primary => Known.Find(static pointer => pointer.IsDown && pointer.Id >= LEFT) ?? Known[0];

    /// <summary>Whether further fingers count while one is down.</summary>
    public static bool AllowsManyFingers { get; set; } = true;

    /// <summary>Pixels that a pressed pointer moves before a drag begins.</summary>
    public static float DragThreshold => Screen.Dpi * .08f;

    /// <summary>The object that typed text or a press elsewhere concerns.</summary>
    public static SceneObject? Selected => _selected.OrNull();

    /// <summary>The pointer of that id while it is down.</summary>
    public static Pointer? FindPressed(int id) => Find(id) is { IsDown: true } pointer ? pointer : null;

    /// <summary>Whether any finger or mouse button is down.</summary>
    public static bool IsAnyDown => Known.Exists(static pointer => pointer.IsDown);

    /// <summary>Adds all that are down, and those that were within this frame.</summary>
    public static void AddPressed(List<Pointer> pressed)
    {
        foreach (var pointer in Known)
        {
            if (pointer.IsDown || pointer.WentDown)
                pressed.Add(pointer);
        }
    }

    /// <param name="cause">The press that took the selection away from the last one, if it was one.</param>
    public static void Select(SceneObject? target, PointerEvent? cause = null)
    {
        var last = Selected;
        if (last == target)
            return;

        _selected = target;
        if (last is null || !last.IsActive)
            return;

        foreach (var component in last.Components.ToArray())
        {
            if (component is IDeselect && component.IsActiveAndEnabled)
                GameLoop.Current.Guard((component, cause), static call => ((IDeselect)call.component).OnDeselect(call.cause));
        }
    }

    /// <summary>For the window: where a pointer is and whether it is pressed.</summary>
    public static void Report(int id, Vector2 position, bool isDown) => Add(new PointerSample(id, position, isDown));

    /// <summary>For the window: turns of the wheel, in notches, up and to the right.</summary>
    public static void ReportScroll(Vector2 notches)
    {
        var known = new PointerSample(LEFT, Known[0].Position, Known[0].IsDown);
        var mouse = Samples.LastOrDefault(static sample => sample.Id == LEFT, known);
        Add(mouse with { Scroll = notches });
    }

    /// <summary>For the window, when it loses its pointers: ends all gestures without a click or a drop.</summary>
    public static void CancelAll()
    {
        Samples.Clear();
        foreach (var pointer in Known)
            pointer.Cancel();
    }

    internal static bool IsDragged(SceneObject? target) => Known.Exists(pointer => pointer.DragTarget == target);

    private static void Add(PointerSample sample)
    {
        if (!GameLoop.IsRunning)
            return;

        if (_joined is null)
        {
            _joined = GameLoop.Current;
            _joined.At(FramePoint.Input, Process);
            _joined.PauseChanged += _ => CancelAll();
        }

        Samples.Enqueue(sample);
    }

    private static void Process()
    {
        foreach (var pointer in Known)
            pointer.BeginFrame();

        int count = Samples.Count;

        // A handler may cancel all, and then there is nothing left to take.
        for (int left = count; left > 0 && Samples.TryDequeue(out var sample); left--)
            Take(sample);

        if (count == 0)
            RestAll();
    }

    /// <summary>The buttons of a mouse are pointers at one place, which needs one look.</summary>
    private static void RestAll()
    {
        Pointer? last = null;
        foreach (var pointer in Known)
        {
            if (!pointer.IsThere)
                continue;

            pointer.Rest(last?.Position == pointer.Position ? last.Hit : null);
            last = pointer;
        }
    }

    private static void Take(PointerSample sample)
    {
        var pointer = Find(sample.Id);
        if (pointer is null)
        {
            pointer = new Pointer(sample.Id);
            Known.Add(pointer);
        }

        // A finger that did not count when it touched does not begin to when the first one is lifted.
        pointer.IsIgnored = sample.IsDown && !pointer.IsDown && (pointer.IsIgnored || (!AllowsManyFingers && IsAnotherDown(pointer)));
        if (pointer.IsIgnored)
            return;

        pointer.Take(sample);
        if (sample.Scroll != default)
            pointer.Scroll(sample.Scroll);
    }

    private static Pointer? Find(int id)
    {
        foreach (var pointer in Known)
        {
            if (pointer.Id == id)
                return pointer;
        }

        return null;
    }

    /// <summary>The further buttons of a mouse keep none from counting.</summary>
    private static bool IsAnotherDown(Pointer pointer)
    {
        foreach (var other in Known)
        {
            if (other != pointer && other is { IsDown: true, Id: >= LEFT })
                return true;
        }

        return false;
    }

    private static void Reset()
    {
        Known.Clear();
        Known.Add(new Pointer(LEFT));
        Samples.Clear();
        (_joined, _selected, AllowsManyFingers) = (null, null, true);
    }
}
