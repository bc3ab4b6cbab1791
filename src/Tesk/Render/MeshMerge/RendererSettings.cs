using Engine.Drawing;

namespace Tesk.Render.MeshMerge;

/// <summary>How merged meshes are drawn.</summary>
/// <param name="NewMaterial">Null keeps that of the sources.</param>
public readonly record struct RendererSettings(bool CastShadows, Material? NewMaterial = null);

/// <summary>Other settings for the meshes of one material.</summary>
public readonly record struct MaterialRendererSettings(Material? TargetMaterial, RendererSettings Settings);

/// <summary>What becomes of a mesh whose copy is in the merged one.</summary>
public enum OnMergeAction
{
    None = 0,
    DisableRenderer = 1,
    DeactivateParentObject = 2,

    /// <summary>Its object stays, without the mesh.</summary>
    DestroyParentObject = 3,
}
