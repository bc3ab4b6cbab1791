using Entities.Level.Windows;
using Entities.View.Shell;

namespace Entities.Battlefield;

/// <summary>The screen of a run, which the back key pauses.</summary>
public sealed class LevelScreenController : ScreenController
{
    public override void HandleBackKeyPress() => PauseWindowController.TryOpen();
}
