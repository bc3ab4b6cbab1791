using System.Collections;
using Tesk.Core.GlobalManager;
using Tesk.SequenceActions.Actions;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>Opens a window, and holds up what comes after it until that window has closed.</summary>
public sealed class WindowSequenceAction(WindowDefinition windowDefinition, object? context) : ARoutineSequenceAction
{
    protected override IEnumerator RoutineMethod()
    {
        var closed = AGame.Service<WindowManager>()?.OpenWindowOnRoot(windowDefinition, context).WaitForClosed();
        while (closed is { IsCompleted: false })
            yield return null;
    }
}
