using Entities.Level;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials;

namespace Entities.Tutorials.Actions;

/// <summary>Holds the battle, or lets it go on. Whoever holds it lets it go on in the skip actions as well.</summary>
public sealed class TogglePauseGameAction : ATutorialAction
{
    public bool _Pause;

    public override void Execute() => AGame.Service<LevelManager>()?.TogglePause(_Pause);
}
