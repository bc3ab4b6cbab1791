using Engine.Objects;

namespace Tesk.View.Cameras;

/// <summary>
/// A view that a <see cref="CameraBrain"/> can take: the position and rotation of the object, and what the lens shows. The enabled one
/// with the highest priority counts, or the last of them to be enabled.
/// </summary>
public sealed class VirtualCamera : Component
{
    private static readonly List<VirtualCamera> Active = [];

    public int _Priority;

    /// <summary>The vertical field of view in degrees.</summary>
    public float _FieldOfView = 60;

    /// <summary>Half the height of the view of an orthographic camera.</summary>
    public float _OrthographicSize = 5;

    public static VirtualCamera? Current => Active.Count > 0 ? Active[^1] : null;

    protected override void OnActivate()
    {
        int index = Active.FindIndex(other => other._Priority > _Priority);
        Active.Insert(index < 0 ? Active.Count : index, this);
    }

    protected override void OnDeactivate() => Active.Remove(this);
}
