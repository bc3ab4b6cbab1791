namespace Engine.Objects;

/// <summary>The place of a canvas element: a rectangle tied to its parent's rectangle by anchors.</summary>
public sealed class RectTransform : Transform
{
    internal RectTransform(SceneObject owner) : base(owner)
    {
    }
}
