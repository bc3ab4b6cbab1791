using System.Numerics;
using Engine.Desktop;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;

namespace Scenes.Drawing;

public sealed class ScreenCopyTests
{
    private const int MESH_LAYER = 3;
    private const int CANVAS_LAYER = 4;
    private const int SIZE = 16;

    [WindowFact]
    public void A_copy_leaves_out_layers_and_everything_from_itself_on()
    {
        using var window = new GameWindow(new WindowSettings("Copy") { IsDeterministic = true, Quality = "low" });
        window.PlayUntilEnd(static async () =>
        {
            // A green box on the left and a red image on the right, in front of a blue background.
            var camera = GameScenes.Current.Active.Add("Camera").Add(new Camera { IsOrthographic = true, Background = Color.FromRgb(0x0000FF) });
            var box = GameScenes.Current.Active.Add("Box");
            box.Layer = MESH_LAYER;
            box.Transform.LocalPosition = new Vector3(-5, 0, 8);
            box.Add(new MeshRenderer(new MeshBuilder().Box(Vector3.Zero, new Vector3(10), 0x00FF00).Build("Box")));
            var canvas = AddCanvas(CANVAS_LAYER);
            Show(canvas, new Image { Color = Color.FromRgb(0xFF0000) }).AnchorMin = new Vector2(.5f, 0);
            await Wait.For(FramePoint.End);

            var copy = RenderTexture.Rent(SIZE, SIZE);
            Check("GR", -1);
            Check("BR", ~(1 << MESH_LAYER));
            Check("GB", ~(1 << CANVAS_LAYER));
            Check("GR", -1);

            // The copy covers all this, and something else covers the copy.
            Show(AddCanvas(0), new RawImage { Source = copy });
            Show(AddCanvas(0), new Image { Color = Color.FromRgb(0x0000FF) });
            await Wait.For(FramePoint.End);
            Check("GR", -1);
            camera.Background = Color.FromRgb(0xFF0000);
            Check("RR", ~(1 << MESH_LAYER));

            void Check(string colors, int layers)
            {
                Graphics.Device.CopyScreen(copy, layers);
                byte[] pixels = copy.Read().Pixels;
                Assert.Equal(colors, string.Concat(GetColor(pixels, SIZE / 4), GetColor(pixels, SIZE * 3 / 4)));
            }
        });
    }

    private static SceneObject AddCanvas(int layer)
    {
        var canvas = GameScenes.Current.Active.Add("Canvas", isRectangle: true);
        canvas.Layer = layer;
        canvas.Add(new Canvas());
        return canvas;
    }

    private static RectTransform Show(SceneObject canvas, Graphic graphic)
    {
        var image = new SceneObject("Image", canvas);
        image.Add(graphic);
        image.Rectangle.Fill();
        return image.Rectangle;
    }

    /// <summary>Returns the strongest colour of a pixel in the middle row.</summary>
    private static char GetColor(byte[] pixels, int x)
    {
        var pixel = pixels.AsSpan((SIZE / 2 * SIZE + x) * 4, 3);
        int strongest = 0;
        for (int i = 1; i < pixel.Length; i++)
        {
            if (pixel[i] > pixel[strongest])
                strongest = i;
        }

        return "RGB"[strongest];
    }
}
