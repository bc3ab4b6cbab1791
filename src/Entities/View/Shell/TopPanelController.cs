using Engine.Objects;
using Tesk.View;

namespace Entities.View.Shell;

/// <summary>The panel at the top of the screen. It is hidden until somebody asks for it.</summary>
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
