using Engine.Objects;
using Tesk.Serialization;
using Tesk.Tutorials;

namespace Entities.Tutorials.Actions;

/// <summary>Shows an object of the scene, or hides it. One that is hidden is found by no name; its path stands for it then.</summary>
[JsonTypeName("EnableReferencedObject")]
public sealed class EnableReferencedObject : ATutorialAction
{
    public ATutorialSceneObjectReference _Reference = null!;
    public bool _State;

    public override void Execute() => _Reference.GetValue().OrNull()?.SetActive(_State);
}
