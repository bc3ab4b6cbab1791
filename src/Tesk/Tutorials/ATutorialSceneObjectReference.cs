using Engine.Objects;

namespace Tesk.Tutorials;

/// <summary>Finds what a step points at, as data can't hold objects of a scene.</summary>
public abstract class ATutorialSceneObjectReference
{
    /// <summary>Null while there is no such object.</summary>
    public abstract SceneObject? GetValue();
}

/// <summary>The first active object of a name.</summary>
public sealed class TutorialObjectReference : ATutorialSceneObjectReference
{
    public string _ObjectName = "";

    public override SceneObject? GetValue() => Scenes.Current.FindObject(_ObjectName);
}
