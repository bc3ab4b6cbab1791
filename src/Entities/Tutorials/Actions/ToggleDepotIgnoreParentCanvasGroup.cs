using Engine.Objects;
using Entities.Level;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials;

namespace Entities.Tutorials.Actions;

/// <summary>Leaves the cards to the player while <see cref="ToggleLevelUIInteractability"/> locks the rest.</summary>
public sealed class ToggleDepotIgnoreParentCanvasGroup : ATutorialAction
{
    public bool _Ignore;

    public override void Execute() =>
        AGame.Service<LevelManager>()?.LevelSceneHandler.OrNull()?.DepotController.DepotUIController._CanvasGroup.IgnoresParents = _Ignore;
}
