using Entities.Navigation;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Entities.Level;

/// <summary>The screen of a run: the back key pauses it.</summary>
public sealed class LevelScreenController : ScreenController
{
    public required WindowDefinition _PauseWindow;

    public override void HandleBackKeyPress() => AGame.Service<WindowManager>()?.OpenWindowOnRoot(_PauseWindow);
}
