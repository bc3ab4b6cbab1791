namespace Tesk.View.Windows;

/// <summary>Sent up the tree of views, it closes the window around the sender.</summary>
public sealed class CloseWindowEvent(bool immediately, object? result = null)
{
    public const string EventName = "__WndClose__";

    /// <summary>Without the closing animation.</summary>
    public bool Immediately => immediately;

    public object? Result => result;
}
