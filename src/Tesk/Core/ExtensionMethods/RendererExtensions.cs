using System.Diagnostics.CodeAnalysis;
using Engine.Drawing;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Finds the mesh that a renderer draws; flat pictures and effects have none.</summary>
public static class RendererExtensions
{
    public static bool TryGetMesh(this ARenderer? renderer, [NotNullWhen(true)] out Mesh? mesh)
    {
        mesh = (renderer as MeshRenderer)?.Mesh;
        return mesh is not null;
    }
}
