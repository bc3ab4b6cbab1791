using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Testing;

namespace Engine.Tests.Drawing;

public sealed class BoneTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_mesh_follows_its_bones()
    {
        var mesh = new Mesh("Strip", [new(Vector3.Zero, Vector3.UnitZ, 0), new(Vector3.UnitY, Vector3.UnitZ, 0), new(2 * Vector3.UnitY, Vector3.UnitZ, 0)], [0, 1, 2])
            .WithBones([new(0), new(0, 1, .5f), new(1)], [Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -2, 0)]);
        var renderer = _game.Add(new MeshRenderer(mesh));
        renderer.Transform.LocalPosition = new Vector3(5, 0, 0);
        var (root, tip) = (new SceneObject("Root", renderer.Object).Transform, new SceneObject("Tip", renderer.Object).Transform);
        tip.LocalPosition = new Vector3(0, 2, 0);
        Assert.Same(mesh, renderer.CurrentMesh);

        renderer.Bones = [root, tip];
        Assert.Equal([new(0, 0, 0), new(0, 1, 0), new(0, 2, 0)], GetPositions(renderer));

        tip.LocalPosition += new Vector3(2, 0, 0);
        Assert.Equal([new(0, 0, 0), new(1, 1, 0), new(2, 2, 0)], GetPositions(renderer));
        Assert.Equal(new Vector3(7, 2, 0), renderer.Bounds.Max);

        tip.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
        Assert.Equal(-1, renderer.CurrentMesh!.Vertices[2].Normal.Y, 1e-5f);

        renderer.Bones = [root];
        Assert.Throws<InvalidOperationException>(() => renderer.CurrentMesh);
    }

    private static Vector3[] GetPositions(MeshRenderer renderer) => [.. renderer.CurrentMesh!.Vertices.ToArray().Select(static vertex => vertex.Position)];
}
