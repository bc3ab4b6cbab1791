using Engine.Objects;

namespace Tesk.View.Windows;

/// <summary>A view that may close the window around it.</summary>
public abstract class AWindowBehaviour : AViewBehaviour
{
    public void CloseWindow(bool immediately, object? result = null) =>
        SendGameEvent(CloseWindowEvent.EventName, new CloseWindowEvent(immediately, result));
}

/// <summary>
/// A view beside the window's controller that also hears each of its states, some of them several times.
/// </summary>
public abstract class AWindowAttachedBehaviour : AWindowBehaviour
{
    /// <summary>Null when the behaviour does not stand on the window's root.</summary>
    public BaseWindowController? WindowController { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        WindowController = Find<BaseWindowController>();
        WindowController?.WindowStateChanged += OnWindowStateChanged;
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        if (WindowController.Exists())
            WindowController.WindowStateChanged -= OnWindowStateChanged;
    }

    protected virtual void OnWindowStateChanged(WindowState state)
    {
    }
}
