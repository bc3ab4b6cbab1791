using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The bones that a vertex follows, usually just one or two. The first one has the rest of the weight.</summary>
public readonly record struct BoneWeights(
    int First, int Second = 0, float SecondWeight = 0, int Third = 0, float ThirdWeight = 0, int Fourth = 0, float FourthWeight = 0);

/// <summary>The copy of a mesh that the bones of a renderer bend.</summary>
internal sealed class BentMesh
{
    private readonly MeshVertex[] _vertices;

    /// <summary>For each bone, how far it has moved the mesh from where it was built.</summary>
    private readonly Matrix4x4[] _offsets;

    public BentMesh(Mesh source)
    {
        Source = source;
        _vertices = source.Vertices.ToArray();
        _offsets = new Matrix4x4[source.BindPoses.Length];
        Mesh = source.WithVertices(_vertices);
    }

    public Mesh Source { get; }

    public Mesh Mesh { get; }

    public void Update(Transform[] bones, in Matrix4x4 worldToMesh)
    {
        if (bones.Length < _offsets.Length)
            throw new InvalidOperationException($"'{Source.Name}' has {_offsets.Length} bones, but its renderer only {bones.Length}.");

        bool hasMoved = false;
        for (int i = 0; i < _offsets.Length; i++)
        {
            var offset = Source.BindPoses[i] * bones[i].LocalToWorld * worldToMesh;
            hasMoved |= offset != _offsets[i];
            _offsets[i] = offset;
        }

        if (hasMoved)
            Bend();
    }

    private void Bend()
    {
        for (int i = 0; i < _vertices.Length; i++)
        {
            ref readonly var vertex = ref Source.Vertices[i];
            var offset = GetOffset(Source.BoneWeights[i]);
            _vertices[i].Position = Vector3.Transform(vertex.Position, offset);
            _vertices[i].Normal = Vector3.TransformNormal(vertex.Normal, offset);
        }

        Mesh.OnVerticesChanged();
    }

    private Matrix4x4 GetOffset(in BoneWeights weights)
    {
        var first = _offsets[weights.First];
        if (weights.SecondWeight == 0)
            return first;

        return first * (1 - weights.SecondWeight - weights.ThirdWeight - weights.FourthWeight) + _offsets[weights.Second] * weights.SecondWeight
            + _offsets[weights.Third] * weights.ThirdWeight + _offsets[weights.Fourth] * weights.FourthWeight;
    }
}
