using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;
using Entities.Artwork;
using Entities.Utils.Scrolling;
using Entities.View;
using Tesk.CustomUI.CanvasMeshRendering;
using Tesk.Render;
using Tesk.Render.MeshMerge;

namespace Scenes.Drawing;

/// <summary>
/// Meshes in the light of lamps, with colours of their own, with textures that slide, and with bones that bend them: in the world, on a
/// canvas and merged.
/// </summary>
public sealed class MeshesScene : AVisualScene
{
    private const int JOINTS = 5;
    private const float JOINT_LENGTH = .5f;

    private readonly Material _striped = new("Striped", "mesh");

    protected override void Build()
    {
        AddCamera();
        Add("Ground", new MeshBuilder().Box(new Vector3(0, -.1f, 0), new Vector3(12, .2f, 20), 0x8C9CC8).Build("ground"), Vector3.Zero);
        AddTowers();
        AddCrates();
        AddWorms();
        AddLight(new Vector3(-1, 1, 4), Color.FromRgb(0xFF8A2A), shadowStrength: 0);
        var lamp = AddLight(new Vector3(1, 1, 4), Color.FromRgb(0x3AB8FF), shadowStrength: 1);
        Screenshot("lights");
        Step("fade the shadows of the blue light", () => lamp.ShadowStrength = .3f);
        WaitSeconds(.5);
        Screenshot("later");
    }

    private static void AddCamera()
    {
        var cameraObject = new SceneObject("Camera");
        cameraObject.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, .95f);
        cameraObject.Transform.LocalPosition = cameraObject.Transform.Forward * -20;
        cameraObject.Add(new Camera
        {
            FieldOfView = 30,
            Near = 3,
            Far = 90,
            Sunlight = new Sunlight(Sunlight.Day, Vector3.Zero, 14) { Color = Color.FromRgb(0x707090) },
        });
        GameScenes.Current.Active.Add(cameraObject);
    }

    private static MeshRenderer Add(string name, Mesh mesh, Vector3 position)
    {
        var sceneObject = new SceneObject(name);
        sceneObject.Transform.LocalPosition = position;
        GameScenes.Current.Active.Add(sceneObject);
        return sceneObject.Add(new MeshRenderer(mesh));
    }

    private static Light AddLight(Vector3 position, Color color, float shadowStrength)
    {
        var bulb = Add("Light", new MeshBuilder().Box(Vector3.Zero, new Vector3(.1f), new Paint(0xFFFFFF, 1)).Build("bulb"), position);
        bulb.CastsShadow = false;
        return bulb.Object.Add(new Light { Color = color, ShadowStrength = shadowStrength, Intensity = 2, Range = 4 });
    }

    /// <summary>The middle one of the first row is tinted, the last one half transparent.</summary>
    private static void AddTowers()
    {
        var mesh = Models.TowerBase(TowerLook.TwinGun, 2);
        for (int i = 0; i < 6; i++)
        {
            var tower = Add("Tower", mesh, new Vector3(i % 3 * 2 - 2, 0, i / 3 * 2 + 3));
            if (i is 1 or 2)
                RendererHelper.SetPerRendererColor(tower, i == 1 ? Color.FromRgb(0xFF8080) : Color.White.WithAlpha(.5f));
        }
    }

    /// <summary>Crates with a common material: one has its own texture, one a sliding texture, and on the last one falls no shadow.</summary>
    private void AddCrates()
    {
        _striped.Set("_MainTex", CreateStripes(Color.FromRgb(0xFFD23A), Color.FromRgb(0x303850)));
        var mesh = new MeshBuilder().Box(new Vector3(0, .5f, 0), Vector3.One, 0xFFFFFF, bevel: .03f).Build("crate").WithProjectedUvs(1);
        var post = new MeshBuilder().Box(new Vector3(-.6f, 1, 0), new Vector3(.1f, 2, .3f), 0x8C9CC8).Build("post");
        for (int i = 0; i < 4; i++)
        {
            var position = new Vector3(i * 1.4f - 2, 0, .5f);
            Add("Post", post, position);
            var crate = Add("Crate", mesh, position);
            crate.ReceivesShadows = i < 3;
            crate.SharedMaterial = _striped;
            if (i == 1)
                RendererHelper.SetPerRendererTexture(crate, CreateStripes(Color.FromRgb(0x2FCB6B), Color.Clear));
            else if (i == 2)
                crate.Object.Add(new TextureScroller { _Direction = new Vector2(0, 1), _Speed = .5f });
        }
    }

    /// <summary>A worm in the world and the same one on a canvas, and rings of a merged mesh, each of which still moves.</summary>
    private static void AddWorms()
    {
        var root = new SceneObject("Worm");
        root.Transform.LocalPosition = new Vector3(-1.2f, 0, -2.6f);
        root.Add(new MeshRenderer(CreateWorm(out var bindPoses)) { Bones = AddBones(root, bindPoses, isChain: true) });
        GameScenes.Current.Active.Add(root);

        var canvas = new SceneObject("Canvas", isRectangle: true);
        canvas.Add(new Canvas());
        GameScenes.Current.Active.Add(canvas);
        var panel = Kit.Box(canvas, "Panel").At(300, 730, 200, 200);
        panel.Add(new Image { Sprite = Art.Sprite("panels/panel"), Kind = ImageKind.Sliced });
        Kit.Box(panel, "Worm").At(10, 100, 180, 90).Add(new CanvasMeshRenderer { RootTransform = root.Transform, ExplicitScale = 1.3f });

        var rings = new SceneObject("Rings");
        rings.Transform.LocalPosition = new Vector3(.2f, 0, -2.6f);
        for (int i = 0; i < JOINTS; i++)
            new SceneObject("Ring", rings).Add(new MeshRenderer(CreateRing(i)));

        GameScenes.Current.Active.Add(rings);
        var merged = rings.Add(new MergedMesh { RendererSettings = new RendererSettings(CastShadows: true, ReceiveShadows: true) });
        merged.MergeChildren(OnMergeAction.DeactivateParentObject);
        merged.GetMergedMeshes().Single().Renderer.Bones = AddBones(rings, [.. Enumerable.Repeat(Matrix4x4.Identity, JOINTS)], isChain: false);
    }

    private static Mesh CreateRing(int index) => new MeshBuilder()
        .Lathe(16, (.3f, index * JOINT_LENGTH, 0xF2F5FF), (.3f, index * JOINT_LENGTH + .15f, 0xFF8A2A), (.1f, index * JOINT_LENGTH + .15f, 0xFF8A2A))
        .Build("ring");

    /// <summary>A tube whose vertices each follow the two nearest joints.</summary>
    private static Mesh CreateWorm(out Matrix4x4[] bindPoses)
    {
        const int RINGS = 4 * JOINTS;
        var outline = Enumerable.Range(0, RINGS + 1).Select(static i =>
            (i == RINGS ? 0 : .28f - .2f * i / RINGS, i * JOINT_LENGTH / 4, new Paint(i / 2 % 2 == 0 ? 0x2FCB6B : 0xFFD23A)));
        var mesh = new MeshBuilder().Lathe(12, [.. outline]).Build("worm");
        var weights = new BoneWeights[mesh.Vertices.Length];
        for (int i = 0; i < weights.Length; i++)
        {
            float joint = Math.Clamp(mesh.Vertices[i].Position.Y / JOINT_LENGTH, 0, JOINTS - 1.001f);
            weights[i] = new BoneWeights((int)joint, (int)joint + 1, joint % 1);
        }

        bindPoses = [.. Enumerable.Range(0, JOINTS).Select(static i => Matrix4x4.CreateTranslation(0, -i * JOINT_LENGTH, 0))];
        return mesh.WithBones(weights, bindPoses);
    }

    /// <param name="isChain">Whether each bone carries the next one.</param>
    private static Transform[] AddBones(SceneObject root, Matrix4x4[] bindPoses, bool isChain)
    {
        var bones = new Transform[bindPoses.Length];
        for (int i = 0; i < bones.Length; i++)
        {
            var bone = new SceneObject("Bone", isChain && i > 0 ? bones[i - 1].Object : root);
            bone.Transform.LocalPosition = isChain && i > 0 ? new Vector3(0, JOINT_LENGTH, 0) : Vector3.Zero;
            bone.Add(new Swing { Delay = i });
            bones[i] = bone.Transform;
        }

        return bones;
    }

    private static Texture CreateStripes(Color color, Color other)
    {
        const int SIZE = 64;
        var texture = new Texture(SIZE, SIZE) { Repeats = true, HasMipmaps = true };
        var pixels = MemoryMarshal.Cast<byte, uint>(texture.Pixels.AsSpan());
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = ((i % SIZE + i / SIZE) % 32 < 16 ? color : other).ToPremultiplied();

        texture.MarkChanged();
        return texture;
    }

    private sealed class Swing : Component
    {
        public required int Delay { get; init; }

        protected override void OnFrame() =>
            Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, .3f * MathF.Sin((float)Time.Now * 2 - Delay * .7f));
    }
}
