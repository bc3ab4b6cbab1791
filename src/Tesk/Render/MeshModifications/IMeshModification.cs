using System.Numerics;
using Engine.Drawing;

namespace Tesk.Render.MeshModifications;

/// <summary>
/// Gives a mesh other places in textures. They stay with its corners when it is merged, so a shader can still tell the parts
/// of a merged mesh apart.
/// </summary>
public interface IMeshModification
{
    /// <param name="localToWorld">Where the mesh stands; null is the origin.</param>
    /// <param name="isMerging">Whether it is on its way into a merged mesh.</param>
    Mesh Apply(Mesh mesh, Matrix4x4? localToWorld = null, bool isMerging = false);
}

/// <summary>Moves the place of each corner in the texture by one rule, and leaves the shape alone.</summary>
public abstract class AMeshModification : IMeshModification
{
    /// <summary>Whether the second channel tells where on the ground the mesh stands.</summary>
    protected virtual bool WritesPivot => false;

    /// <summary>Written to the third channel of every corner; null leaves it.</summary>
    protected virtual Vector2? Constant => null;

    public Mesh Apply(Mesh mesh, Matrix4x4? localToWorld = null, bool isMerging = false)
    {
        int count = mesh.Vertices.Length;
        var uvs = new Vector2[count];
        mesh.Uv(0).CopyTo(uvs);
        for (int i = 0; i < count; i++)
            uvs[i] = Change(uvs[i], isMerging);

        var pivot = localToWorld?.Translation ?? Vector3.Zero;
        return mesh.WithUvs(
            uvs,
            WritesPivot ? Repeat(new Vector2(pivot.X, pivot.Z), count) : mesh.Uv(1).ToArray(),
            Constant is { } constant ? Repeat(constant, count) : mesh.Uv(2).ToArray());
    }

    /// <summary>Changes the mesh of one renderer alone.</summary>
    public void Apply(MeshRenderer renderer)
    {
        if (renderer.Mesh is { } mesh)
            renderer.Mesh = Apply(mesh, renderer.Transform.LocalToWorld);
    }

    protected abstract Vector2 Change(Vector2 uv, bool isMerging);

    private static Vector2[] Repeat(Vector2 value, int count)
    {
        var values = new Vector2[count];
        Array.Fill(values, value);
        return values;
    }
}
