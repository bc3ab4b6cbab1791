using System.Numerics;
using Engine.Desktop;
using Engine.Drawing;
using Engine.Objects;
using Tesk.Render;

namespace Scenes.Drawing;

public sealed class MeshTests
{
    private static readonly Color Red = Color.FromRgb(0xFF0000);

    /// <summary>Compares the colour of a grey plate with and without each change.</summary>
    [WindowFact]
    public void Lights_shadows_colours_and_textures_change_how_a_mesh_looks()
    {
        using var window = new GameWindow(new WindowSettings("Meshes") { IsDeterministic = true, Quality = "low" });
        window.PlayUntilEnd(static () =>
        {
            var plain = Draw(static _ => { });
            var lit = Draw(static plate => AddLight(plate, shadowStrength: 0));
            Assert.True(lit.X > plain.X + .05f && lit.Z < plain.Z + .02f, $"{lit} should be redder than {plain}.");

            // The roof blocks the sun, and the light only as far as its shadows are dark.
            var underRoof = Draw(static plate => AddRoof(plate, 0));
            Assert.True(underRoof.Y < lit.Y - .1f, $"{underRoof} should be darker than {lit}.");
            var halfDark = Draw(static plate => AddRoof(plate, .5f));
            var dark = Draw(static plate => AddRoof(plate, 1));
            Assert.True(underRoof.X > halfDark.X + .02f && halfDark.X > dark.X + .02f, $"{underRoof}, {halfDark} and {dark} should get darker.");
            Assert.Equal(lit, Draw(static plate =>
            {
                AddRoof(plate, 1);
                plate.ReceivesShadows = false;
            }));

            var red = Draw(static plate => RendererHelper.SetPerRendererColor(plate, Red));
            Assert.True(red.X > red.Z + .2f, $"{red} should be red.");
            Assert.Equal(red, Draw(static plate =>
            {
                RendererHelper.SetPerRendererTexture(plate, CreateTexture(Color.White, Red));
                plate.Values.Set("_MainTexOffset", new Vector4(.25f, 0, 0, 0));
            }));
            Assert.Equal(plain, Draw(static plate =>
            {
                plate.SharedMaterial = new Material("Moved", "mesh");
                plate.Material.Set("_MainTex", CreateTexture(Color.White, Red));
                plate.Material.Set("_MainTexOffset", new Vector4(.75f, 0, 0, 0));
            }));
            return Task.CompletedTask;
        });
    }

    private static void AddLight(MeshRenderer plate, float shadowStrength)
    {
        var light = new SceneObject("Light", plate.Object);
        light.Transform.LocalPosition = new Vector3(0, 2, 0);
        light.Add(new Light { Color = Red, ShadowStrength = shadowStrength });
    }

    private static void AddRoof(MeshRenderer plate, float shadowStrength)
    {
        AddLight(plate, shadowStrength);
        var roof = new SceneObject("Roof", plate.Object);
        roof.Transform.LocalPosition = new Vector3(0, 1, 0);
        roof.Add(new MeshRenderer(new MeshBuilder().Box(Vector3.Zero, new Vector3(4, .1f, 4), 0xFFFFFF).Build("Roof")));
    }

    private static Texture CreateTexture(Color left, Color right)
    {
        var texture = new Texture(2, 1) { IsSharp = true, Repeats = true };
        BitConverter.TryWriteBytes(texture.Pixels.AsSpan(0), left.ToPremultiplied());
        BitConverter.TryWriteBytes(texture.Pixels.AsSpan(4), right.ToPremultiplied());
        return texture;
    }

    /// <returns>The colour in the middle of the plate, as seen from below the roof.</returns>
    private static Vector3 Draw(Action<MeshRenderer> change)
    {
        const int SIZE = 64;
        var plate = new SceneObject("Plate");
        change(plate.Add(new MeshRenderer(new MeshBuilder().Box(Vector3.Zero, new Vector3(2, .1f, 2), 0x808080).Build("Plate").WithProjectedUvs(8))));
        var eye = new SceneObject("Camera");
        eye.Transform.LocalPosition = new Vector3(0, .7f, -2);
        eye.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, .33f);
        var target = RenderTexture.Rent(SIZE, SIZE);
        var camera = eye.Add(new Camera { Target = target, Enabled = false });
        GameScenes.Current.Active.Add(plate);
        GameScenes.Current.Active.Add(eye);
        camera.Render();
        var pixel = target.Read().Pixels.AsSpan((SIZE / 2 * SIZE + SIZE / 2) * 4, 3);
        var color = new Vector3(pixel[0], pixel[1], pixel[2]) / 255;
        target.Release();
        plate.DestroyNow();
        eye.DestroyNow();
        return color;
    }
}
