using Engine.Objects;

namespace Tesk.Render;

/// <summary>Names the parts of an object that its picture leaves out.</summary>
public sealed class ObjectPrerenderDisabler : Component
{
    public List<SceneObject> _ObjectsToDisablePrerendering = [];

    public void DisableObjects() => SetActive(false);

    public void ReEnableObjects() => SetActive(true);

    private void SetActive(bool isActive)
    {
        foreach (var part in _ObjectsToDisablePrerendering)
            part.SetActive(isActive);
    }
}
