using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shines on the meshes around its object, in addition to the sun of the camera.</summary>
public sealed class Light : Component
{
    private static readonly List<Light> Active = [];

    public Color Color { get; set; } = Color.White;

    /// <summary>At 1, it is as bright as the sun.</summary>
    public float Intensity { get; set; } = 1;

    /// <summary>How far it reaches, in world units.</summary>
    public float Range { get; set; } = 4;

    /// <summary>
    /// How dark its shadows are, 0 to 1. Drawing them takes time: the world is drawn six more times for each light that has any.
    /// </summary>
    public float ShadowStrength { get; set; }

    internal static IReadOnlyList<Light> All => Active;

    protected override void OnActivate() => Active.Add(this);

    protected override void OnDeactivate() => Active.Remove(this);
}
