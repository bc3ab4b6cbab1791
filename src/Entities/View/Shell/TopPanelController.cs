using Engine.Objects;
using Tesk.View;

namespace Entities.View.Shell;

/// <summary>A panel above levels and windows, for a game that has one: <see cref="ViewExtensions._LevelTopPanelToggle"/>. It is hidden at first.</summary>
public sealed class TopPanelController : ParentViewBehaviour
{
    public required SceneObject _Root;

    public void SetVisibility(bool isVisible) => _Root.SetActive(isVisible);

    protected override void OnStart()
    {
        base.OnStart();
        SetVisibility(false);
    }
}
